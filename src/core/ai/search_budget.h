#pragma once
// What a search may spend: tried plans, time, or both.

#include <cstdint>

#include "base/clock.h"

namespace core {

class Stopwatch {
 public:
  std::int64_t Milliseconds() const { return static_cast<std::int64_t>((base::Uptime() - _start) * 1000); }

 private:
  double _start = base::Uptime();
};

// A search asks before every plan that it tries, for this turn and for the one after it.
class SearchBudget {
 public:
  virtual ~SearchBudget() = default;
  virtual bool IsSpent() const = 0;
  virtual bool IsSpentAhead() const = 0;
  virtual bool AllowsLookahead() const = 0;  // when this turn's plans are known
  virtual void CountPlan() = 0;
  virtual void CountPlanAhead() = 0;
};

// Plans of both turns count alike. The same search then gives the same plan on every machine.
class PlanBudget : public SearchBudget {
 public:
  explicit PlanBudget(int plans) : _plans(plans) {}
  bool IsSpent() const override { return _tried >= _plans; }
  bool IsSpentAhead() const override { return IsSpent(); }
  bool AllowsLookahead() const override { return !IsSpent(); }
  void CountPlan() override { ++_tried; }
  void CountPlanAhead() override { ++_tried; }
  int Tried() const { return _tried; }

 private:
  int _plans;
  int _tried = 0;
};

// Only the clock bounds the look-ahead, which needs more than a fifth of the time.
class TimeBudget : public SearchBudget {
 public:
  TimeBudget(const Stopwatch& clock, int milliseconds, int plans)
      : _clock(clock), _milliseconds(milliseconds), _plans(plans) {}
  bool IsSpent() const override { return _tried >= _plans || IsSpentAhead(); }
  bool IsSpentAhead() const override { return _clock.Milliseconds() >= _milliseconds; }
  bool AllowsLookahead() const override {
    return static_cast<float>(_milliseconds) * 0.2f < static_cast<float>(_milliseconds - _clock.Milliseconds());
  }
  void CountPlan() override { ++_tried; }
  void CountPlanAhead() override {}
  int Tried() const { return _tried; }
  bool IsHalfSpent() const { return _tried * 2 >= _plans; }

 private:
  const Stopwatch& _clock;
  int _milliseconds;
  int _plans;
  int _tried = 0;
};

}  // namespace core

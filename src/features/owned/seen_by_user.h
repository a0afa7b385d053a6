#pragma once
// What a user has looked at of his belongings, by id. Kept on the device, a list for each user. There is nobody until
// the server has told what he owns.

#include <set>
#include <string>
#include <string_view>

namespace features {

class SeenByUser {
 public:
  explicit SeenByUser(std::string_view keyPrefix) : _keyPrefix(keyPrefix) {}

  bool IsOutdated() const;  // somebody else is there now, or nobody
  void Load();
  void Save() const;

  bool HasUser() const { return !_userId.empty(); }
  bool IsFirstVisit() const;  // nothing was ever saved for him
  bool Contains(const std::string& id) const { return _ids.contains(id); }
  bool Add(const std::string& id) { return _ids.insert(id).second; }  // false: it was there

 private:
  std::string Key() const { return std::string(_keyPrefix) + _userId; }

  std::string_view _keyPrefix;
  std::string _userId;
  std::set<std::string> _ids;
};

}  // namespace features

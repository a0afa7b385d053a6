#pragma once
// Gives the parts of a template to the fields that name them. Only the sources of this folder include this.

#include "engine/assets/attributes.h"

namespace engine {

class Binder {
 public:
  struct NamedPart {
    Object* object;
    std::string id;
    bool isTaken = false;
  };
  using Complain = std::function<void(const Object&, std::string)>;

  // `parts` in document order; an object may have several names.
  Binder(std::vector<NamedPart> parts, Complain complain) : _parts(std::move(parts)), _complain(std::move(complain)) {}
  void Bind(Object& root, const std::vector<AttributeWriter::PartReference>& references);
  const std::vector<NamedPart>& Parts() const { return _parts; }

 private:
  // Where parts may belong: a component, or a record in its fields.
  struct Scope {
    const base::Type* record;
    void* value;
    std::vector<std::size_t> taken;  // entries of each field's list
  };

  void BindReference(const AttributeWriter::PartReference& reference);
  void BindTree(Object& object);
  void BindOwn(Object& object);
  void Offer(NamedPart& part);
  bool Take(const base::Type& type, void* value, std::size_t& taken, NamedPart& part);

  std::vector<NamedPart> _parts;
  std::vector<Scope> _scopes;  // the nearest last
  std::optional<Scope> _opened;
  Complain _complain;
};

// Whether parts can be given to it.
bool HoldsParts(const base::Type& type);
bool HoldsParts(const base::Field& field);

}  // namespace engine

#include "engine/scene/fields.h"

#include <algorithm>

namespace engine {

FieldReader::FieldReader(const Json& object, FieldContext& context) : object_(object), context_(context) {
    if (!object.is_object()) throw ContentError("takes an object with named fields, not " + object.dump());
}

void FieldReader::visit(std::string_view name, void* value, const FieldType& type) {
    known_.append(known_.empty() ? "" : ", ").append(name);
    const auto found = object_.find(name);
    if (found == object_.end()) return;
    taken_.push_back(&*found);
    if (found->is_null() && context_.isForeign()) return;
    try {
        type.read(*found, value, context_);
    } catch (const std::exception& error) {
        throw ContentError(std::string(name) + ": " + error.what());
    }
}

void FieldReader::finish() const {
    if (taken_.size() == object_.size() || context_.isForeign()) return;
    for (const auto& [name, value] : object_.items())
        if (std::ranges::find(taken_, &value) == taken_.end())
            throw ContentError("has no field \"" + name + "\"; its fields: " + known_);
}

namespace {

struct Collector : Fields {
    std::vector<void*> values;
    void visit(std::string_view, void* value, const FieldType&) override { values.push_back(value); }
};

struct Copier : Fields {
    const std::vector<void*>& from;
    const Copies& copies;
    std::size_t next = 0;

    Copier(const std::vector<void*>& originals, const Copies& known) : from(originals), copies(known) {}
    void visit(std::string_view, void* value, const FieldType& type) override {
        type.copy(from.at(next++), value, copies);
    }
};

}  // namespace

void copyFields(const std::function<void(Fields&)>& describeFrom, const std::function<void(Fields&)>& describeTo,
                const Copies& copies) {
    Collector collector;
    describeFrom(collector);
    Copier copier(collector.values, copies);
    describeTo(copier);
}

}  // namespace engine

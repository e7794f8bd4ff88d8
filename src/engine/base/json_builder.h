#pragma once

#include "engine/base/foreign_json.h"
#include "engine/base/json.h"

#include <cstddef>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

/// What becomes of an object with two members of one name.
enum class SameNames {
    /// Nobody looks out for them, which is quick with thousands of members.
    Unexpected,
    LastCounts,
    /// It is an error, which `Json::parse` overlooks.
    Refused,
};

/// Puts JSON together from what `Json::sax_parse` reads. What is nested too deeply is refused: to copy, write or read
/// it takes room on the stack for each level.
class JsonBuilder : public nlohmann::json_sax<Json> {
public:
    explicit JsonBuilder(SameNames sameNames) : sameNames_(sameNames) {}

    Json root;

    bool null() override { return add(nullptr), true; }
    bool boolean(bool value) override { return add(value), true; }
    bool number_integer(number_integer_t value) override { return add(value), true; }
    bool number_unsigned(number_unsigned_t value) override { return add(value), true; }
    bool number_float(number_float_t value, const string_t&) override { return add(value), true; }
    bool string(string_t& value) override { return add(std::move(value)), true; }
    bool binary(binary_t& value) override { return add(std::move(value)), true; }

    bool start_object(std::size_t) override { return open(Json::object()), true; }
    bool key(string_t& name) override {
        if (sameNames_ == SameNames::Refused && open_.back()->contains(name))
            throw std::runtime_error("\"" + name + "\" stands twice in the same object");
        return name_ = std::move(name), true;
    }
    bool end_object() override { return open_.pop_back(), true; }
    bool start_array(std::size_t) override { return open(Json::array()), true; }
    bool end_array() override { return open_.pop_back(), true; }

    bool parse_error(std::size_t byte, const std::string&, const nlohmann::detail::exception& error) override {
        throw NoJson(error.what(), byte);
    }

private:
    static constexpr std::size_t mostLevels = 200;

    void open(Json value) {
        if (open_.size() == mostLevels) throw std::runtime_error("it is nested too deeply");
        open_.push_back(&add(std::move(value)));
    }
    Json& add(Json value) {
        if (open_.empty()) return root = std::move(value);
        if (open_.back()->is_array()) return open_.back()->emplace_back(std::move(value));
        if (sameNames_ == SameNames::LastCounts) return (*open_.back())[std::move(name_)] = std::move(value);
        Json::object_t::Container& members = open_.back()->get_ref<Json::object_t&>();
        return members.emplace_back(std::move(name_), std::move(value)).second;
    }

    SameNames sameNames_;
    std::vector<Json*> open_;
    std::string name_;
};

}  // namespace engine

#pragma once

#include "engine/base/json.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

/// Puts JSON together from what `Json::sax_parse` reads. It can check that no object has two members of one name, which
/// `Json::parse` overlooks.
class JsonBuilder : public nlohmann::json_sax<Json> {
public:
    explicit JsonBuilder(bool checksNames) : checksNames_(checksNames) {}

    Json root;

    bool null() override { return add(nullptr), true; }
    bool boolean(bool value) override { return add(value), true; }
    bool number_integer(number_integer_t value) override { return add(value), true; }
    bool number_unsigned(number_unsigned_t value) override { return add(value), true; }
    bool number_float(number_float_t value, const string_t&) override { return add(value), true; }
    bool string(string_t& value) override { return add(std::move(value)), true; }
    bool binary(binary_t& value) override { return add(std::move(value)), true; }

    bool start_object(std::size_t) override { return open_.push_back(&add(Json::object())), true; }
    bool key(string_t& name) override {
        if (checksNames_ && open_.back()->contains(name))
            throw std::runtime_error("\"" + name + "\" stands twice in the same object");
        return name_ = std::move(name), true;
    }
    bool end_object() override { return open_.pop_back(), true; }
    bool start_array(std::size_t) override { return open_.push_back(&add(Json::array())), true; }
    bool end_array() override { return open_.pop_back(), true; }

    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override {
        throw std::runtime_error(error.what());
    }

private:
    Json& add(Json value) {
        if (open_.empty()) return root = std::move(value);
        if (open_.back()->is_array()) return open_.back()->emplace_back(std::move(value));
        Json::object_t::Container& members = open_.back()->get_ref<Json::object_t&>();
        return members.emplace_back(std::move(name_), std::move(value)).second;
    }

    bool checksNames_;
    std::vector<Json*> open_;
    std::string name_;
};

}  // namespace engine

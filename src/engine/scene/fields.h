#pragma once

#include "engine/base/color.h"
#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/base/json.h"
#include "engine/base/json_text.h"
#include "engine/base/numbers.h"
#include "engine/base/rect.h"
#include "engine/scene/scene_object.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cmath>
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// Something wrong in a content file; the message names the file and the place.
struct ContentError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What reading a field may need beyond its text: the object that paths start from, and work that
/// must wait until the whole tree stands.
class FieldContext {
public:
    virtual ~FieldContext() = default;
    /// Finds the object at `path` once the tree stands and hands it over.
    virtual void link(std::string path, std::function<void(SceneObject&)> assign) = 0;
    /// Runs after all links.
    virtual void afterLinks(std::function<void()> check) = 0;
    /// Whether the text comes from elsewhere or from another version of the game: then unknown members are left out,
    /// and null changes nothing that can't be none.
    virtual bool isForeign() const { return false; }
    /// Hears what makes no sense, and may leave that one member or entry out. Else the whole text is refused.
    virtual bool leavesOut(const std::string& /*problem*/) { return false; }
};

/// Which copy stands for which original while an object is being copied.
using Copies = std::unordered_map<const Object*, Object*>;

/// How a field of one type is read, written and copied.
struct FieldType {
    void (*read)(const Json& json, void* value, FieldContext& context);
    void (*write)(const void* value, JsonText& text);
    void (*copy)(const void* from, void* to, const Copies& copies);
    bool canBeNone;
};
template <class T>
const FieldType& fieldType();

/// The list of a class's members, written once in its `describe`:
/// `describeMembers(fields, MEMBERS(_titleText, _icon)); fields.method("Close", this, &PopUp::Close);`
/// What files call by another name than the code: `fields("titleSize", size_);`
class Fields {
public:
    virtual ~Fields() = default;

    template <class T>
    void operator()(std::string_view name, T& value) {
        visit(name, &value, fieldType<T>());
    }

    /// A member that only older texts have. `take` turns it into today's members; it is never written.
    template <class T>
    void older(std::string_view name, const std::function<void(T)>& take) {
        T value{};
        visitOlder(name, &value, fieldType<T>(), [&] { take(std::move(value)); });
    }
    /// A member that is written and never read.
    template <class T>
    void writtenOnly(std::string_view name, const T& value) {
        visitWrittenOnly(name, &value, fieldType<T>());
    }

    /// A method that buttons and toggles may call by name, with at most one value written beside the call.
    template <class Owner, class Base, class... Argument>
        requires std::derived_from<Owner, Base> && (sizeof...(Argument) <= 1)
    void method(std::string_view name, Owner* self, void (Base::*method)(Argument...)) {
        visitMethod(name, [self, method](const Json& argument) {
            if constexpr (sizeof...(Argument) == 0)
                (void)argument, (self->*method)();
            else
                callWith<std::remove_cvref_t<Argument>...>(self, method, argument);
        });
    }

    /// Runs when the tree stands that was read from a file, and throws a ContentError for what doesn't fit together.
    virtual void check(std::function<void()> /*check*/) {}

protected:
    virtual void visit(std::string_view name, void* value, const FieldType& type) = 0;
    virtual void visitOlder(std::string_view /*name*/, void* /*value*/, const FieldType& /*type*/,
                            const std::function<void()>& /*take*/) {}
    virtual void visitWrittenOnly(std::string_view /*name*/, const void* /*value*/, const FieldType& /*type*/) {}
    virtual void visitMethod(std::string_view /*name*/, const std::function<void(const Json&)>& /*call*/) {}

private:
    template <class Value, class Owner, class Method>
    static void callWith(Owner* self, Method method, const Json& argument);
};

/// Anything with a `describe(Fields&)` of its own.
template <class T>
concept Described = requires(T value, Fields& fields) { value.describe(fields); };

/// Fills a described value from a JSON object; a name that it does not have is an error.
class FieldReader : public Fields {
public:
    FieldReader(const Json& object, FieldContext& context);
    /// Throws when the object holds a member that no field took.
    void finish() const;
    void check(std::function<void()> check) override { context_.afterLinks(std::move(check)); }

protected:
    void visit(std::string_view name, void* value, const FieldType& type) override;
    void visitOlder(std::string_view name, void* value, const FieldType& type,
                    const std::function<void()>& take) override;

private:
    const Json& object_;
    FieldContext& context_;
    std::vector<const Json*> taken_;
    std::string known_;
};

/// Members together with their names in the code: `describeMembers(fields, MEMBERS(id, name));`
#define MEMBERS(...) #__VA_ARGS__, __VA_ARGS__
/// Describes a struct by such members: `DESCRIBE(id, name)`
#define DESCRIBE(...) \
    void describe(::engine::Fields& fields) { ::engine::describeMembers(fields, MEMBERS(__VA_ARGS__)); }

template <class... Members>
void describeMembers(Fields& fields, std::string_view names, Members&... members) {
    const auto nextName = [&names] {
        const std::string_view name = names.substr(0, names.find(','));
        names.remove_prefix(std::min(name.size() + 2, names.size()));
        return name;
    };
    (fields(nextName(), members), ...);
}

template <Described T>
void readFields(const Json& object, T& value, FieldContext& context) {
    FieldReader reader(object, context);
    value.describe(reader);
    reader.finish();
}

/// Writes every member, in described order.
class FieldWriter : public Fields {
public:
    explicit FieldWriter(JsonText& text) : text_(text) {}

protected:
    void visit(std::string_view name, void* value, const FieldType& type) override {
        visitWrittenOnly(name, value, type);
    }
    void visitWrittenOnly(std::string_view name, const void* value, const FieldType& type) override {
        text_.name(name);
        type.write(value, text_);
    }

private:
    JsonText& text_;
};

/// Copies the described members of one value to another of the same class.
void copyFields(const std::function<void(Fields&)>& describeFrom, const std::function<void(Fields&)>& describeTo,
                const Copies& copies);

/// Reads a value that needs no tree around it, such as an argument of a call.
template <class T>
T valueFromJson(const Json& json);
/// Reads what a server sent or another version of the game saved.
template <class T>
T valueFromForeignJson(const Json& json);
/// Reads what an earlier run saved. Members and entries that make no sense are left out, and named in `problems`; so
/// are records that are none.
template <class T>
T valueFromSavedJson(const Json& json, std::vector<std::string>& problems);
/// JSON without blanks, with enumerations as numbers.
template <class T>
std::string valueToText(const T& value);

// ---- How each kind of value is read, written and copied ----

/// A number that its type can hold. A fraction is dropped where there is no place for it.
template <class T>
    requires std::is_arithmetic_v<T>
T numberFromJson(const Json& json) {
    const auto isInRange = [&] {
        if constexpr (std::is_same_v<T, bool>)
            return true;
        else if constexpr (std::is_floating_point_v<T>)
            return !json.is_number() || std::abs(json.get<double>()) <= std::numeric_limits<T>::max();
        else if (json.is_number_unsigned())
            return std::in_range<T>(json.get<std::uint64_t>());
        else if (json.is_number_integer())
            return std::in_range<T>(json.get<std::int64_t>());
        else
            return !json.is_number() || saturated<T>(json.get<double>()) == std::trunc(json.get<double>());
    };
    if (!isInRange()) throw ContentError(json.dump() + " is too large");
    return json.get<T>();
}

template <class T>
struct FieldCodec {
    static void read(const Json& json, T& value, FieldContext& context) {
        if constexpr (Described<T>) {
            readFields(json, value, context);
        } else if constexpr (NamedEnum<T>) {
            // Tables and the backend write names in any letter case, or numbers.
            const auto found = json.is_number_integer() ? std::optional(static_cast<T>(numberFromJson<int>(json)))
                               : json.is_string()       ? enumValueIgnoringCase<T>(json.get<std::string>())
                                                        : std::nullopt;
            if (!found) throw ContentError(json.dump() + " is no " + std::string(enumTypeName(T{})));
            value = *found;
        } else {
            (void)context;
            if constexpr (std::is_arithmetic_v<T>)
                value = numberFromJson<T>(json);
            else
                value = json.get<T>();
        }
    }
    static void write(const T& value, JsonText& text) {
        if constexpr (Described<T>) {
            text.beginObject();
            FieldWriter writer(text);
            const_cast<T&>(value).describe(writer);
            text.endObject();
        } else if constexpr (NamedEnum<T>) {
            text.value(static_cast<int>(value));
        } else if constexpr (requires { text.value(value); }) {
            text.value(value);
        } else {
            text.written(Json(value).dump());
        }
    }
    static void copy(const T& from, T& to, const Copies& copies) {
        if constexpr (Described<T>)
            copyFields([&](Fields& fields) { const_cast<T&>(from).describe(fields); },
                       [&](Fields& fields) { to.describe(fields); }, copies);
        else
            (void)copies, to = from;
    }
};

/// Scene files are only ever read, and so are the kinds of value that only they hold.
template <class T>
concept Writable = requires(const T& value, JsonText& text) { FieldCodec<T>::write(value, text); };

template <class T>
inline constexpr bool isSharedRecord = false;
template <class T>
inline constexpr bool isSharedRecord<std::shared_ptr<T>> = true;

/// Reads one entry of a list or map; false when it is left out.
template <class T>
bool readEntry(const std::string& name, const Json& json, T& value, FieldContext& context) {
    try {
        FieldCodec<T>::read(json, value, context);
    } catch (const std::exception& error) {
        const std::string problem = name + ": " + error.what();
        if (context.leavesOut(problem)) return false;
        throw ContentError(problem);
    }
    if constexpr (isSharedRecord<T>)
        if (!value && context.leavesOut(name + ": none")) return false;
    return true;
}

template <class T>
struct FieldCodec<Ref<T>> {
    static void read(const Json& json, Ref<T>& value, FieldContext& context) {
        context.link(json.get<std::string>(), [&value](SceneObject& at) {
            if constexpr (std::same_as<T, SceneObject>)
                value = &at;
            else
                value = &at.require<T>();
        });
    }
    static void copy(const Ref<T>& from, Ref<T>& to, const Copies& copies) {
        const auto copied = copies.find(from.get());
        to = copied == copies.end() ? from : Ref<T>(dynamic_cast<T*>(copied->second));
    }
};

/// One value may stand for a list of one.
template <class T>
struct FieldCodec<std::vector<T>> {
    static void read(const Json& json, std::vector<T>& values, FieldContext& context) {
        values.clear();
        values.resize(json.is_array() ? json.size() : 1);
        if (!json.is_array()) {
            try {
                return FieldCodec<T>::read(json, values.front(), context);
            } catch (const std::exception&) {
                // Who goes on without this value must not find an empty one.
                values.clear();
                throw;
            }
        }
        auto next = values.begin();
        for (std::size_t i = 0; i < json.size(); ++i) {
            if (readEntry(std::to_string(i), json[i], *next, context))
                ++next;
            else
                next = values.erase(next);
        }
    }
    static void write(const std::vector<T>& values, JsonText& text)
        requires Writable<T>
    {
        text.beginList();
        for (const T& value : values) FieldCodec<T>::write(value, text);
        text.endList();
    }
    static void copy(const std::vector<T>& from, std::vector<T>& to, const Copies& copies) {
        to.clear();
        to.resize(from.size());
        for (std::size_t i = 0; i < from.size(); ++i) FieldCodec<T>::copy(from[i], to[i], copies);
    }
};

template <class T>
struct FieldCodec<std::map<std::string, T>> {
    static void read(const Json& json, std::map<std::string, T>& values, FieldContext& context) {
        if (!json.is_object()) throw ContentError("takes an object with named values, not " + json.dump());
        values.clear();
        for (const auto& [name, value] : json.items())
            if (!readEntry(name, value, values[name], context)) values.erase(name);
    }
    static void write(const std::map<std::string, T>& values, JsonText& text)
        requires Writable<T>
    {
        text.beginObject();
        for (const auto& [name, value] : values) {
            text.name(name);
            FieldCodec<T>::write(value, text);
        }
        text.endObject();
    }
    static void copy(const std::map<std::string, T>& from, std::map<std::string, T>& to, const Copies& copies) {
        to.clear();
        for (const auto& [name, value] : from) FieldCodec<T>::copy(value, to[name], copies);
    }
};

template <class T>
struct FieldCodec<std::optional<T>> {
    static void read(const Json& json, std::optional<T>& value, FieldContext& context) {
        if (json.is_null())
            value.reset();
        else
            FieldCodec<T>::read(json, value.emplace(), context);
    }
    static void write(const std::optional<T>& value, JsonText& text)
        requires Writable<T>
    {
        value ? FieldCodec<T>::write(*value, text) : text.none();
    }
    static void copy(const std::optional<T>& from, std::optional<T>& to, const Copies& copies) {
        if (!from)
            to.reset();
        else
            FieldCodec<T>::copy(*from, to.emplace(), copies);
    }
};

/// A shared record. Its copies are the same record.
template <class T>
struct FieldCodec<std::shared_ptr<T>> {
    using Record = std::remove_const_t<T>;

    static void read(const Json& json, std::shared_ptr<T>& value, FieldContext& context) {
        if (json.is_null()) return value.reset();
        const auto record = std::make_shared<Record>();
        FieldCodec<Record>::read(json, *record, context);
        value = record;
    }
    static void write(const std::shared_ptr<T>& value, JsonText& text) {
        value ? FieldCodec<Record>::write(*value, text) : text.none();
    }
    static void copy(const std::shared_ptr<T>& from, std::shared_ptr<T>& to, const Copies&) { to = from; }
};

/// Written as "\/Date(1700000000000+0100)\/": milliseconds since 1970 UTC, and for a time that isn't in UTC how far
/// the device's time zone is ahead. Other texts are read as dates too.
template <>
struct FieldCodec<DateTime> {
    static void read(const Json& json, DateTime& value, FieldContext&);
    static void write(const DateTime& value, JsonText& text);
    static void copy(const DateTime& from, DateTime& to, const Copies&) { to = from; }
};

template <int Size>
struct FieldCodec<glm::vec<Size, float>> {
    static void read(const Json& json, glm::vec<Size, float>& value, FieldContext&) {
        if (!json.is_array() || json.size() != Size) throw ContentError("takes " + std::to_string(Size) + " numbers");
        for (int i = 0; i < Size; ++i) value[i] = json[static_cast<std::size_t>(i)].get<float>();
    }
    static void copy(const glm::vec<Size, float>& from, glm::vec<Size, float>& to, const Copies&) { to = from; }
};

/// Written as [x, y, width, height].
template <>
struct FieldCodec<Rect> {
    static void read(const Json& json, Rect& value, FieldContext& context) {
        glm::vec4 numbers;
        FieldCodec<glm::vec4>::read(json, numbers, context);
        value = {numbers.x, numbers.y, numbers.z, numbers.w};
    }
    static void copy(const Rect& from, Rect& to, const Copies&) { to = from; }
};

template <>
struct FieldCodec<Color> {
    static void read(const Json& json, Color& value, FieldContext&) {
        const auto color = parseColor(json.get<std::string>());
        if (!color) throw ContentError(json.dump() + " is no colour");
        value = *color;
    }
    static void copy(const Color& from, Color& to, const Copies&) { to = from; }
};

template <class T>
concept Optional = requires(T value) { value.reset(); };

template <class T>
const FieldType& fieldType() {
    static const FieldType type{
        .read = [](const Json& json, void* value,
                   FieldContext& context) { FieldCodec<T>::read(json, *static_cast<T*>(value), context); },
        .write =
            [](const void* value, JsonText& text) {
                if constexpr (Writable<T>)
                    FieldCodec<T>::write(*static_cast<const T*>(value), text);
                else
                    throw ContentError("has no written form");
            },
        .copy =
            [](const void* from, void* to, const Copies& copies) {
                FieldCodec<T>::copy(*static_cast<const T*>(from), *static_cast<T*>(to), copies);
            },
        .canBeNone = Optional<T>};
    return type;
}

/// The context of values that stand alone: they hold no references.
class NoFieldContext : public FieldContext {
    void link(std::string path, std::function<void(SceneObject&)>) override {
        throw ContentError("a reference (" + path + ") has no place here");
    }
    void afterLinks(std::function<void()> check) override { check(); }
};

template <class T>
T valueFromJson(const Json& json) {
    NoFieldContext context;
    T value{};
    FieldCodec<T>::read(json, value, context);
    return value;
}

template <class T>
T valueFromForeignJson(const Json& json) {
    struct ForeignContext : NoFieldContext {
        bool isForeign() const override { return true; }
    } context;
    T value{};
    FieldCodec<T>::read(json, value, context);
    return value;
}

template <class T>
T valueFromSavedJson(const Json& json, std::vector<std::string>& problems) {
    struct SavedContext : NoFieldContext {
        explicit SavedContext(std::vector<std::string>& found) : problems(found) {}
        bool isForeign() const override { return true; }
        bool leavesOut(const std::string& problem) override {
            problems.push_back(problem);
            return true;
        }
        std::vector<std::string>& problems;
    } context(problems);
    T value{};
    FieldCodec<T>::read(json, value, context);
    return value;
}

template <class T>
std::string valueToText(const T& value) {
    JsonText text;
    FieldCodec<T>::write(value, text);
    return text.take();
}

template <class Value, class Owner, class Method>
void Fields::callWith(Owner* self, Method method, const Json& argument) {
    (self->*method)(valueFromJson<Value>(argument));
}

}  // namespace engine

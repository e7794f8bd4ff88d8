#pragma once

#include "engine/base/enums.h"
#include "engine/base/random.h"
#include "engine/scene/animator.h"
#include "engine/ui/image.h"
#include "game/core/game_log.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Place;
class ScrollView;
}  // namespace engine

/// Small helpers that many features share.
namespace game {

template <class Map, class Key>
typename Map::mapped_type TryGetValueWithDefaultReturn(const Map& map, const Key& key,
                                                       typename Map::mapped_type defaultValue) {
    const auto found = map.find(key);
    return found == map.end() ? defaultValue : found->second;
}

/// Every order is equally likely.
template <class List>
void Shuffle(List& list) {
    Random::ofThisThread().shuffle(list);
}

/// An enumeration whose values combine; its header declares `void isFlagSet(Name);`.
template <class E>
concept FlagSet = NamedEnum<E> && requires(E value) { isFlagSet(value); };

/// Whether any of the flags is set.
template <FlagSet E>
bool HasFlag(E value, E flag) {
    return (static_cast<int>(value) & static_cast<int>(flag)) != 0;
}
template <FlagSet E>
E SetFlags(E value, E flags) {
    return static_cast<E>(static_cast<int>(value) | static_cast<int>(flags));
}
template <FlagSet E>
E ClearFlags(E value, E flags) {
    return static_cast<E>(static_cast<int>(value) & ~static_cast<int>(flags));
}
/// The flags that are set, in their declared order.
template <FlagSet E>
std::vector<E> GetFlags(E value) {
    std::vector<E> flags;
    for (const EnumMember& member : enumMembers<E>())
        if (const E flag = static_cast<E>(member.value); HasFlag(value, flag)) flags.push_back(flag);
    return flags;
}

/// The value of exactly this name; 0 with an error line when there is none.
template <NamedEnum E>
E GetParsedEnumValue(std::string_view stringToParse) {
    if (const auto value = enumValue<E>(stringToParse)) return *value;
    GameLog::LogError("{} in not part of enum {}", stringToParse, enumTypeName(E{}));
    return E{};
}

/// Shows or hides an object; nothing happens without one.
inline void setShown(const Ref<SceneObject>& theObject, bool isShown) {
    if (theObject) theObject->setActive(isShown);
}

/// Shows the picture that stands for a value, from a list with one for each. Without one the image stays as it is.
template <class E>
    requires std::is_enum_v<E>
void showPictureOf(E value, const std::vector<std::string>& pictures, Image& image) {
    if (const auto place = static_cast<std::size_t>(value); place < pictures.size()) image.setPicture(pictures[place]);
}

/// Plays a state on the object's own animator, if it has one.
inline void PlayAnimation(const SceneObject& theObject, const std::string& stateName) {
    if (auto* animator = theObject.component<Animator>()) animator->play(stateName);
}

/// Destroys an object whose routines do nothing more, not even in this frame.
void destroyAtRest(SceneObject& theObject);

/// Scrolls until the item stands at the start of the view, or as near as the content goes.
void SnapTo(ScrollView& scrollRect, Place& target);

}  // namespace game

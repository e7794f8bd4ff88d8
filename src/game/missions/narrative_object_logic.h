#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/data/narrative_tables.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
}

namespace game {

/// The stage of the story: a room, up to two people, and the animal that one of them has along.
class NarrativeObjectLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Brings the speaker in. Whoever spoke before on the other side stays and listens, as long as the room is the
    /// same.
    void SetData(const NarrativeDataEntriesData& row);
    /// Empty for somebody without a name.
    static std::string GetCharacterLocKeyName(const NarrativeDataEntriesData& row);

private:
    void showRoom(NarrativeBackgoundType room);

    Ref<SceneObject> _room;
    /// Templates, and the light behind whoever speaks, by `NarrativeBackgoundType`
    std::vector<std::string> _rooms;
    std::vector<Color> _lights;
    // By `NarrativeSceneDirection`
    std::vector<Ref<Image>> _lightImages, _charImages, _petImages;
    Color _listenerColor = Color::white();
    std::optional<NarrativeBackgoundType> _shownRoom;
    std::vector<std::optional<NarrativeCharacters>> _people{2};
};

}  // namespace game

#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/backend/bridge/game_currency.h"
#include "game/data/types/campaing_type.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/research_resource_type.h"
#include "game/data/types/training_item_types.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct SkinDepartmentEntriesData;
struct TrainingCardEntriesData;

/// A prize out of a box (`Gacha`) that isn't a person: its picture, how much of it there is, and its name.
class GachaPrizeCard : public Component {
public:
    void describe(Fields& fields) override;

    void ConfigureCard(int amount, CurrencyTypes type);
    /// `Max` stands for no campaign.
    void ConfigureCard(int amount, ConsumableType type, CampaingType campaign);
    void ConfigureCard(int amount, ResearchResourceType type);
    void ConfigureCard(const TrainingCardEntriesData& notes);
    void ConfigureCard(const SkinDepartmentEntriesData& skin);

private:
    /// A picture, and the colours of the wall behind it.
    struct Look {
        std::string picture;
        Color top, bottom;

        void describe(Fields& fields);
    };
    void show(const Look& look, const std::string& amount, const std::string& name);
    void show(const std::vector<Look>& looks, std::size_t kind, int amount, const std::string& name);
    void showDescription(const std::string& key);

    Ref<Image> _image, _wall;
    /// The frames of the card and of the picture; training notes have them in the colour of their rank.
    Ref<Image> Rarity, RarityShieldBorder;
    Ref<Text> _name, _amount;
    /// Small cards have no description.
    Ref<Text> _description;
    /// Each list is indexed by the enum of its kind of prize.
    std::vector<Look> _currencies, _trainingItems, _researchResources;
    /// Only its colours count: the picture is the one that the store shows.
    Look _consumable;
};

}  // namespace game

/*
 * Fills a prize card with the picture, wall colours, amount and name that suit each kind of prize.
 * Every `ConfigureCard` goes through `show`, which applies a whole look, and some then replace the
 * picture or add a description. Currencies, training items and research resources find their look
 * by the enum's number, so the order of each list must match its enum.
 */
#include "game/store/boxes/gacha_prize_card.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/durations.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/ui/staff_colors.h"

namespace game {
namespace {

const Registered<GachaPrizeCard> registered;

constexpr const char* c_descriptionSuffix = "_Desc";

/// As the store shows it: a campaign by its own name, and what works for a time by how long it does.
NamedAsset pictureOf(int amount, ConsumableType type, CampaingType campaign) {
    NamedAsset picture;
    // `Max` means no campaign, so the type decides. The first match serves as a fallback, and for
    // what works for a time a later offer of exactly the right duration replaces it: with 60
    // wanted and offers of 30, 60 and 120 in that order, the picture goes from the first to the
    // second and stays.
    for (const auto& [id, offer] : DataManager::Instance()->StoreOfferConsumableEntriesDataMap)
        if (campaign == CampaingType::Max ? offer->CONSUMABLETYPE == type : offer->QORVid == enumName(campaign))
            if (picture.name.empty() || (worksForTime(type) && offer->Duration == amount))
                picture = {offer->Iconname, offer->Iconbundle};
    return picture;
}

}  // namespace

void GachaPrizeCard::Look::describe(Fields& fields) { describeMembers(fields, MEMBERS(picture, top, bottom)); }

void GachaPrizeCard::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_image, _wall, Rarity, RarityShieldBorder, _name, _amount, _description,
                                    _currencies, _trainingItems, _researchResources, _consumable));
}

void GachaPrizeCard::show(const Look& look, const std::string& amount, const std::string& name) {
    showPicture(*_image, {look.picture});
    _wall->setColor(look.top);
    _wall->setBottomColor(look.bottom);
    _amount->setText(amount);
    _name->setKey(name);
}

void GachaPrizeCard::show(const std::vector<Look>& looks, std::size_t kind, int amount, const std::string& name) {
    _image->setAmount(amount);
    // A kind past the end of the list takes the consumable look: with 3 looks, kinds 0 to 2 have
    // their own and kind 3 falls back.
    show(kind < looks.size() ? looks[kind] : _consumable, "+" + formatAmount(amount), name);
}

void GachaPrizeCard::showDescription(const std::string& key) {
    // The description is optional; a card that has no such text skips it.
    if (!_description) return;
    _description->setKey(key);
    _description->object().setActive(true);
}

void GachaPrizeCard::ConfigureCard(int amount, CurrencyTypes type) {
    show(_currencies, static_cast<std::size_t>(type), amount, "StaffInfo/Prize_" + enumName(type));
}

void GachaPrizeCard::ConfigureCard(int amount, ConsumableType type, CampaingType campaign) {
    // For what works for a time the amount is in minutes; otherwise it is a count with a plus
    // sign.
    show(_consumable,
         worksForTime(type) ? Constants::formatTime(TimeSpan::fromMinutes(amount), false) : "+" + formatAmount(amount),
         "Store/" + enumName(type));
    // This has to come after `show`, which puts in the look's own picture.
    showPicture(*_image, pictureOf(amount, type, campaign));
    showDescription("Store/" + enumName(type) + c_descriptionSuffix);
}

void GachaPrizeCard::ConfigureCard(int amount, ResearchResourceType type) {
    show(_researchResources, static_cast<std::size_t>(type), amount, "Store/" + enumName(type));
    showDescription("Store/" + enumName(type) + c_descriptionSuffix);
}

void GachaPrizeCard::ConfigureCard(const TrainingCardEntriesData& notes) {
    show(_trainingItems, static_cast<std::size_t>(notes.TRAININGITEMTYPES), notes.Amount,
         "Store/Training_" + enumName(notes.TRAININGITEMTYPES));
    showPicture(*_image, {notes.Imageasset, notes.Imagebundle});
    // The border colours come from the rank of the notes, not from the look.
    for (const auto& frame : {Rarity, RarityShieldBorder})
        frame->setBorderColor(StaffColors::GetColorForStaffRank(notes.STAFFRANK));
}

void GachaPrizeCard::ConfigureCard(const SkinDepartmentEntriesData& skin) {
    // A skin brings its own text keys, where the other prizes build theirs from an enum's name.
    show(_consumable, "+1", skin.Namelocalizedkey);
    showPicture(*_image, {skin.Imageassetname, skin.Imageassetbundlename});
    showDescription(skin.Descriptionlocalizedkey);
}

}  // namespace game

/*
 * Runs the screen on which a box is opened and its prizes turn up as cards. `InitSequence` shows
 * the closed box and quietens the hospital's screen beneath. `OnUnboxRecruitmentItem` builds the
 * cards, `OnFolderAnimationReady` starts showing them one after another, and each flip reports to
 * `OnCardFlipReady`, which shows the result and the ways out once no card is left unturned. What
 * was changed in the hospital is undone through `Hold` members, either at that point or when the
 * screen is destroyed.
 */
#include "game/store/boxes/store_recruitment_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/missions/mission_calls.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_info_card.h"
#include "game/store/boxes/gacha_base_card_logic.h"
#include "game/store/boxes/gacha_prize_card.h"
#include "game/store/boxes/parser.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_recruitment_scene_model.h"
#include "game/ui/models/store_scene_model.h"

namespace game {
namespace {

const Registered<StoreRecruitmentController> registered;

/// Some room of its kind stands, and looks different.
bool hasPlaceFor(const SkinDepartmentEntriesData& skin) {
    // One room is enough. Rooms that already wear this skin don't count, as nothing would change
    // there.
    return std::ranges::any_of(ProfileManager::Instance()->LocalProfileData->DepartmentsOwned, [&](const auto& room) {
        return room->Type == skin.DEPARTMENTTYPE && room->isBuilt() &&
               room->CurrentDepartmentSkinId != skin.Departmentskinid;
    });
}

}  // namespace

void StoreRecruitmentController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(
        fields, MEMBERS(_backButton, _staffCollectionButton, _openBoxButton, _equipNowButton, _headline, _backLabel,
                        _boxAnimator, _folderImage, _folderPictures, _parcelPicture, _cardTemplate, _staffCardTemplate,
                        _prizeTemplate, _duplicatedPrizeTemplate, _cardsPivotTransform, _secondsBetweenCards));
    // Registered by name so that the scene can call them: `OnFolderAnimationReady`, for one, has
    // no caller among the methods here.
    fields.method("OnUnboxRecruitmentItem", this, &StoreRecruitmentController::OnUnboxRecruitmentItem);
    fields.method("OnFolderAnimationReady", this, &StoreRecruitmentController::OnFolderAnimationReady);
    fields.method("OnStaffCollection", this, &StoreRecruitmentController::OnStaffCollection);
    fields.method("OnDepartmentSkinEquip", this, &StoreRecruitmentController::OnDepartmentSkinEquip);
}

Routine StoreRecruitmentController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _storeRecruitmentModel = std::dynamic_pointer_cast<StoreRecruitmentSceneModel>(model);
    // A model of another kind is replaced by an empty one, so the other methods can use it without
    // a test for null.
    if (!_storeRecruitmentModel) _storeRecruitmentModel = std::make_shared<StoreRecruitmentSceneModel>();
    UpdateBoxContainer();
    if (const auto below = hospital()) {
        // No counter but those of the money: another one would tell what is inside.
        below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
        below->PlayerHudLogic()->ToggleTrainingCardsInfoOnly(false);
        below->CheckMissionsFlag = false;
        // Missions stay unchecked until the cards are turned, or until the screen goes if that
        // happens first. The hospital may be gone by then, hence the test.
        _missionChecks = Hold([below] {
            if (below) below->CheckMissionsFlag = true;
        });
    }
    // Buttons that were off already are left alone; otherwise the `Hold` would later switch on
    // what somebody else had switched off.
    if (const auto below = hospital(); below && below->PlayerHudLogic()->AreButtonsToggle()) {
        const auto bar = below->PlayerHudLogic();
        bar->ToggleButtons(false);
        _hudButtons = Hold([bar] {
            if (bar) bar->ToggleButtons(true);
        });
    }
    // The whole bar goes, after the counters on it were chosen, and comes back in
    // `OnCardFlipReady`.
    if (const auto below = hospital()) {
        // Money is counted already. Counters that were missing only then would tell of it, too.
        const auto bar = below->PlayerHudLogic();
        bar->object().setActive(false);
        _hiddenCounters = Hold([bar] {
            if (bar) bar->object().setActive(true);
        });
    }
    ProfileManager::Instance()->SaveProfile();
    AudioManager::Instance()->PlaySFX(AudioEventsType::FolderMovement);
    // Hands on the stored model and not the parameter, which may be of another kind.
    co_await PanelController::InitSequence(_storeRecruitmentModel);
}

void StoreRecruitmentController::destroyed() {
    // Undone in the reverse order of `InitSequence`. A hold that `OnCardFlipReady` has already
    // released has nothing more to do.
    _hiddenCounters = {};
    _hudButtons = {};
    _missionChecks = {};
    // When the whole game ends, screens are destroyed too, and the action would then have no
    // scenes to work with.
    const bool isGameRunning = SceneTransitionManager::Instance() != nullptr;
    if (isGameRunning && _storeRecruitmentModel && _storeRecruitmentModel->onCloseAction)
        _storeRecruitmentModel->onCloseAction();
}

void StoreRecruitmentController::UpdateBoxContainer() {
    const auto& model = *_storeRecruitmentModel;
    // A box that comes with its own row brings its picture and title. Without one, the look is
    // worked out from the prizes and the rank.
    if (model.box) {
        showPicture(*_folderImage, {model.box->Offericonname, model.box->Offericonab});
        _headline->setKey(model.box->Offertitle);
        return;
    }
    const auto prizes = RecruitmentRewardFlowHandler::givenPrizesOf(model.rewardInstanceData);
    // A duplicate counts as a letter even if the prizes hold no staff card, since the person may
    // be given as training notes.
    const bool isLetter =
        model.isDuplicatedReward ||
        std::ranges::find(prizes, ItemTypeEnum::StaffCard, &RecruitmentRewardFlowHandler::Prize::type) != prizes.end();
    // A gold box with nothing but money is still shown as a folder. A normal or special one
    // without staff becomes a parcel.
    const bool isFineFolder = model.gachaBoxRank != GachaRank::NORMAL && model.gachaBoxRank != GachaRank::SPECIAL;
    // The headline stays as it is here; the parcel below sets its own.
    if (isLetter || isFineFolder) return showPictureOf(model.gachaBoxRank, _folderPictures, *_folderImage);
    _folderImage->setPicture(_parcelPicture);
    _headline->setKey("StaffInfo/Parcel_Arrived");
}

void StoreRecruitmentController::toggleTopBarInformation() const {
    const auto below = hospital();
    const auto prizes = RecruitmentRewardFlowHandler::givenPrizesOf(_storeRecruitmentModel->rewardInstanceData);
    if (!below || prizes.empty()) return;
    // The last prize alone decides which counters are shown; after a box with several kinds, the
    // earlier ones have no say.
    if (prizes.back().type == ItemTypeEnum::ResearchResourceType)
        below->PlayerHudLogic()->ToggleResourceItemsInfo(true);
    else
        below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
}

// Opening

void StoreRecruitmentController::OnUnboxRecruitmentItem() {
    // Both the button and the way back lead here, and a second run would build the cards again.
    if (std::exchange(_isRecruitmentUnboxed, true)) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::RecruitmentFolderReveal);
    _openBoxButton->setActive(false);
    for (const auto& prize : RecruitmentRewardFlowHandler::givenPrizesOf(_storeRecruitmentModel->rewardInstanceData))
        buildCard(prize);
    // Cards fill the places from the front. With two cards and five places, places 2 to 4 are
    // switched off.
    for (std::size_t i = _cards.size(); i < _cardsPivotTransform.size(); ++i) _cardsPivotTransform[i]->setActive(false);
    _boxAnimator->setBool("OpenBox", true);
    // Without cards there will be no flip to report, so the end is reached by hand. The test for
    // turned cards holds for an empty list.
    if (_cards.empty()) OnCardFlipReady();
}

// The cards already exist by now: they were built before the box's animation was started.
void StoreRecruitmentController::OnFolderAnimationReady() { start(showCards()); }

Routine StoreRecruitmentController::showCards() {
    for (const auto& card : _cards) {
        card->ToggleAnimation(true);
        // The wait also follows the last card, where it delays nothing else.
        co_await seconds(_secondsBetweenCards);
    }
}

void StoreRecruitmentController::OnCardFlipReady() {
    // Called for each card that turns. Until the last one has, there is nothing to do.
    if (!std::ranges::all_of(_cards, [](const auto& card) { return card->hasFlipped(); })) return;
    // The bar has to be back before its counters are chosen, and missions are checked again after
    // that, when the prizes are no longer a secret.
    _hiddenCounters = {};
    toggleTopBarInformation();
    _missionChecks = {};
    const bool isDuplicate = _storeRecruitmentModel->isDuplicatedReward;
    // Somebody new outweighs a duplicate. Without either, the headline is the general one for
    // prizes.
    _headline->setKey(_isSomebodyNew ? "StaffInfo/New_Colleague"
                      : isDuplicate  ? "StaffInfo/Known_Colleague"
                                     : "Store/StarterPack_PopUp_Title");
    _backLabel->setKey(_isSomebodyNew ? "StaffInfo/Welcome" : "General/Message_Claim");
    _backButton->setActive(true);
    // Needs a person to look up, new or known. Models from `Parser::ToGachaModel` have
    // `FromScoreScreen` set, so they don't get this button.
    _staffCollectionButton->setActive((_isSomebodyNew || _storeRecruitmentModel->duplicatedStaff) &&
                                      !_storeRecruitmentModel->FromScoreScreen);
    // Offered if a skin was won, the hospital lies beneath and some room could change its look.
    _equipNowButton->setActive(_wonSkin && hospital() && hasPlaceFor(*_wonSkin));
}

// Cards

void StoreRecruitmentController::buildCard(const RecruitmentRewardFlowHandler::Prize& prize) {
    const auto data = DataManager::Instance();
    // The meaning of `id` depends on the type: the key of a row for staff, skins and training
    // items, and the name of an enum's value for the others.
    const auto& [id, type, amount] = prize;
    const auto isMissing = [&id](const char* what) { GameLog::LogError("The box holds an unknown {}: {}", what, id); };
    switch (type) {
        case ItemTypeEnum::StaffCard:
            if (_storeRecruitmentModel->isDuplicatedReward)
                return GameLog::LogError("Unhandled staff duplication case");
            if (const auto row = data->StaffConfigurationDataMap.get(id)) {
                addCard().showStaff(_staffCardTemplate, *row);
                // Set after the row was found, so an unknown id doesn't lead to a welcome.
                _isSomebodyNew = true;
            }
            return;
        case ItemTypeEnum::TrainingItem:
            if (const auto notes = data->TrainingConfigData.get(id)) return addPrize(*notes);
            return GameLog::LogError("The target Training card for gacha box doesn't exixts in DataManager! id: {}",
                                     id);
        case ItemTypeEnum::DirectTrainingCardItem: {
            // Here the id names a kind of training and not a row, so a row is made up for the
            // card.
            const auto notes = GetDummyTrainingCardData(id, amount);
            if (!notes) return isMissing("training");
            // For somebody known already, the card shows the person and the notes lie inside it.
            // The container must be set before `addPrize`, which takes it from there.
            if (const auto& known = _storeRecruitmentModel->duplicatedStaff) {
                StaffInfoCard& card = addCard().showStaff(_staffCardTemplate, *known);
                _cards.back()->isDuplicate = true;
                _staffDuplicatedTrainingCardContainer = card.ActivataDuplicatedGroup();
            }
            return addPrize(*notes);
        }
        case ItemTypeEnum::ConsumableItem: {
            // Campaigns have names of their own, outside `ConsumableType`, so the name is tried as
            // a campaign first. For other consumables `Max` is passed on.
            const auto campaign = enumValue<CampaingType>(id);
            const auto kind = campaign ? ConsumableType::Campaign : enumValue<ConsumableType>(id);
            return kind ? addPrize(amount, *kind, campaign.value_or(CampaingType::Max)) : isMissing("consumable");
        }
        case ItemTypeEnum::CurrencyType: {
            // The case of cash isn't a name in `CurrencyTypes`. Its amount was already turned into
            // money by `Parser`.
            const auto currency = id == Parser::cashCase ? CurrencyTypes::SoftCurrency : enumValue<CurrencyTypes>(id);
            return currency ? addPrize(amount, *currency) : isMissing("currency");
        }
        case ItemTypeEnum::ResearchResourceType: {
            const auto resource = enumValue<ResearchResourceType>(id);
            return resource ? addPrize(amount, *resource) : isMissing("resource");
        }
        case ItemTypeEnum::DepartmentSkin:
            if (const auto skin = data->SkinDepartmentDataMap.get(id)) {
                // Kept for the button that puts the skin on. If a box held several, the last would
                // count.
                _wonSkin = skin;
                return addPrize(*skin);
            }
            return GameLog::LogError("The target Department Skin for gacha box doesn't exixts in DataManager! id: {}",
                                     id);
        default: return isMissing("kind of prize");
    }
}

std::optional<TrainingCardEntriesData> StoreRecruitmentController::GetDummyTrainingCardData(
    const std::string& TrainingItemTypeName, int amount) {
    const auto stat = enumValue<TrainingItemTypes>(TrainingItemTypeName);
    if (!stat) return std::nullopt;
    TrainingCardEntriesData notes;
    notes.Trainingcardid = "dummy_tc_" + TrainingItemTypeName;
    notes.TRAININGITEMTYPES = *stat;
    notes.STAFFRANK = StaffRank::NONE;
    notes.Amount = amount;
    // Borrows the picture of the first row with the same kind of training, whatever its rank. If
    // there is none, the picture's fields keep their defaults.
    for (const auto& [id, row] : DataManager::Instance()->TrainingConfigData) {
        if (row->TRAININGITEMTYPES != stat) continue;
        notes.Imageasset = row->Imageasset;
        notes.Imagebundle = row->Imagebundle;
        break;
    }
    return notes;
}

GachaBaseCardLogic& StoreRecruitmentController::addCard() {
    // The number of cards so far is the index of the next free place. `at` throws if a box gives
    // more cards than the layout has places.
    SceneObject* pivot = _cardsPivotTransform.at(_cards.size()).get();
    auto& card = World::get().instantiate(_cardTemplate, pivot).require<GachaBaseCardLogic>();
    card.onFlip.add(this, &StoreRecruitmentController::OnCardFlipReady);
    _cards.push_back(&card);
    return card;
}

template <class... What>
void StoreRecruitmentController::addPrize(const What&... what) {
    // Takes the container and clears it in one step, so that the next prize gets a card of its own
    // again.
    const auto holder = std::exchange(_staffDuplicatedTrainingCardContainer, nullptr);
    // `addCard` runs just in the second case. Notes inside a known person's card take no further
    // place.
    SceneObject& prize = holder ? World::get().instantiate(_duplicatedPrizeTemplate, holder.get())
                                : World::get().instantiate(_prizeTemplate, &addCard().front());
    prize.require<GachaPrizeCard>().ConfigureCard(what...);
}

// The ways out

void StoreRecruitmentController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!flow->IsAvailableForTransition()) return;
    // An open pop-up goes before the steps of this screen, so the panel deals with it.
    if (PopUpManager::Instance()->IsAnyActivePopUp()) return PanelController::OnBackTransition();
    // Until the prizes are seen, going back means going on: the first press opens the box, the
    // next turns the cards that are left, and a later one leaves.
    if (!_isRecruitmentUnboxed) return OnUnboxRecruitmentItem();
    if (!std::ranges::all_of(_cards, [](const auto& card) { return card->hasFlipped(); })) {
        // Turns the cards at once for those who don't want to wait. The screen stays open, so the
        // prizes can still be looked at.
        for (const auto& card : _cards) card->SetCardFlip();
        return;
    }
    if (_storeRecruitmentModel->FromScoreScreen) return PanelController::OnBackTransition();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    AnalyticsManager::UIElementClicked("RECR_001");
    const auto store = _storeRecruitmentModel->storeSceneModel;
    if (!store) {
        flow->CloseAllAditiveScenes();
        return;
    }
    // The store opens on the tab where the boxes are, and takes the place of this screen.
    store->storeInitTab = StoreTabsType::Recruitment;
    flow->AddSceneAsync(store, Closes::Last);
}

void StoreRecruitmentController::OnStaffCollection() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    SceneTransitionManager::Instance()->AddSceneAsync(
        std::make_shared<SceneModel>(SceneIndexEnum::StaffCollectionScene), Closes::All);
    AnalyticsManager::UIElementClicked("RECR_002");
}

void StoreRecruitmentController::OnDepartmentSkinEquip() {
    // The skin is needed as well, but the button that leads here is shown only with one.
    if (!SceneTransitionManager::Instance()->IsAvailableForTransition() || !hospital()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The skin is copied and the routine runs on the hospital, because this screen is closed along
    // the way and must not be used afterwards.
    MissionCalls::doAtHome([skin = _wonSkin](const auto& home) { home->start(chooseRoomFor(home, skin)); });
}

Routine StoreRecruitmentController::chooseRoomFor(Ref<HospitalMainViewController> hospital,
                                                  RowPtr<SkinDepartmentEntriesData> skin) {
    // The choice of a room takes place in the hospital, so the screens above it have to be gone
    // before it begins. The parameters are values, which keeps them alive across this wait.
    co_await SceneTransitionManager::Instance()->CloseAllAditiveScenes();
    // The mode is switched on first; the notifier then tells it which kind of room and which skin
    // are meant.
    hospital->Skins()->ToggleChooseDepartmentSkinMechanic();
    SkinDepartmentsNotifier::TriggerChooseMechanic(skin->DEPARTMENTTYPE, skin->Departmentskinid);
}

}  // namespace game

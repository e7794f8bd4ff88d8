/*
 * Shows how much of an episode's poster is uncovered, from counts that it reads out of the
 * profile. Either setEpisodeInfo or setEpisodeInfoForPopUp must run first, as both load the id and
 * counts that the other methods use. showPiecesProgress then removes the pieces seen before and
 * starts a routine for the new ones, which ends with a celebration if the episode is unlocked.
 */
#include "game/missions/films/episode_info_card.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EpisodeInfoCard> registered;

}  // namespace

void EpisodeInfoCard::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_title, _animator, _button, _lockedPiecesContainer, _unlockedParticlesContainer,
                                    _lockedGameObj, _episodeSelectedButton, _missingPieces, _piecesImgs));
    fields.method("OnEpisodeSelected", this, &EpisodeInfoCard::OnEpisodeSelected);
}

void EpisodeInfoCard::setEpisodeInfo(const MovieEpisodesDataEntriesData& row,
                                     std::function<void(const std::string&)> action) {
    if (_title) _title->setKey(row.Episodepostertitlelockey);
    OnEpisodeSelectedAction = std::move(action);
    readPiecesProgress(row.Movieepisodeid);
    // The lock shows only while no reel is found. From the first reel until the unlock, the text
    // with the count stands alone.
    _lockedGameObj->setActive(_currentPiecesCollected == 0);
    const bool isReady = _currentPiecesCollected != 0 && _unlockedFullEpisode;
    _episodeSelectedButton->setActive(isReady);
    _button->setInteractable(isReady);
    _missingPieces->object().setActive(!isReady);
    _missingPieces->setText(formatText(localised("VideoMenus/Episode_Missing"),
                                       {_currentPiecesCollected, row.Episodepiecesrequiredtounlock}));
}

void EpisodeInfoCard::setEpisodeInfoForPopUp(const MovieEpisodesDataEntriesData& row) {
    if (_title) _title->object().setActive(false);
    readPiecesProgress(row.Movieepisodeid);
    // The pop-up's card shows no lock, whatever the count.
    _lockedGameObj->setActive(false);
    _episodeSelectedButton->setActive(false);
    _button->setEnabled(false);
}

void EpisodeInfoCard::readPiecesProgress(const std::string& id) {
    _episodeId = id;
    _lastPiecesCollected = profile().getMovieEpisodeLastPiecesCollected(id);
    _currentPiecesCollected = profile().getMovieEpisodeTotalPiecesCollected(id);
    _unlockedFullEpisode = profile().isMovieEpisodeUnlockedWithPieces(id);
    _lockedPiecesContainer->setActive(true);
}

bool EpisodeInfoCard::mustShowUnlockParticles() const {
    // Stays true until revealPieces has shown the particles and set the flag in the profile.
    return _unlockedFullEpisode && !profile().getMovieEpisodeHasShownUnlockedAnimation(_episodeId);
}

void EpisodeInfoCard::showPiecesProgress(float wait, bool showAnimationOnEpisodeUnlock) {
    if (_currentPiecesCollected == 0) return;
    const int pieces = static_cast<int>(_piecesImgs.size());
    // With 2 pieces seen before, 4 found now and 6 images, images 0 and 1 go here at once, and
    // revealPieces takes 2 and 3 after the wait. The minimum keeps a count above the number of
    // images from running past the list.
    for (int i = 0; i < std::min(_lastPiecesCollected, pieces); ++i) _piecesImgs[i]->setActive(false);
    start(revealPieces(wait, showAnimationOnEpisodeUnlock));
}

Routine EpisodeInfoCard::revealPieces(float wait, bool showAnimationOnEpisodeUnlock) {
    co_await seconds(wait);
    const int end = std::min(_currentPiecesCollected, static_cast<int>(_piecesImgs.size()));
    // The lower bound guards against a negative last count, the upper one against more reels than
    // images. If nothing new was found, the loop is empty.
    for (int i = std::max(_lastPiecesCollected, 0); i < end; ++i) {
        // Without a wait, the player has seen them fall before.
        if (Animator* falling = wait > 0 ? _piecesImgs[i]->component<Animator>() : nullptr)
            falling->setTrigger("Fall");
        else
            _piecesImgs[i]->setActive(false);
    }
    if (!_unlockedFullEpisode) co_return;
    // This way sets no flag in the profile, so after the pop-up's animation the collection still
    // celebrates the episode with its particles.
    if (showAnimationOnEpisodeUnlock) {
        if (_animator) _animator->setTrigger("isEpisodeCompleted");
    } else if (mustShowUnlockParticles()) {
        _unlockedParticlesContainer->setActive(true);
        ProfileManager::Instance()->LocalProfileData->setMovieEpisodeHasShownUnlockedAnimation(_episodeId);
    }
}

void EpisodeInfoCard::OnEpisodeSelected() {
    if (OnEpisodeSelectedAction) OnEpisodeSelectedAction(_episodeId);
}

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Button;
class Text;
}  // namespace engine

namespace game {

struct MovieEpisodesDataEntriesData;

/// A film (`MovieEpisode`) of the player's collection: its poster lies under as many pieces as there are reels to find.
class EpisodeInfoCard : public Component {
public:
    void describe(Fields& fields) override;

    /// `action` gets the episode's id when the player wants to see it.
    void setEpisodeInfo(const MovieEpisodesDataEntriesData& row, std::function<void(const std::string&)> action);
    /// The same without a title and without a way to play it.
    void setEpisodeInfoForPopUp(const MovieEpisodesDataEntriesData& row);
    /// Lets the pieces fall that were found last, after `wait` seconds. Without a wait they are gone at once.
    void showPiecesProgress(float wait, bool showAnimationOnEpisodeUnlock);
    /// The whole poster is bare, and the player hasn't celebrated that yet.
    bool mustShowUnlockParticles() const;

    void OnEpisodeSelected();

private:
    void readPiecesProgress(const std::string& id);
    Routine revealPieces(float wait, bool showAnimationOnEpisodeUnlock);

    Ref<Text> _title;
    /// How many reels are found, and where the others come from.
    Ref<Text> _missingPieces;
    Ref<Animator> _animator;
    /// All of the card, which plays the film as well.
    Ref<Button> _button;
    Ref<SceneObject> _lockedPiecesContainer, _unlockedParticlesContainer, _lockedGameObj, _episodeSelectedButton;
    std::vector<Ref<SceneObject>> _piecesImgs;

    std::string _episodeId;
    int _lastPiecesCollected = 0, _currentPiecesCollected = 0;
    bool _unlockedFullEpisode = false;
    std::function<void(const std::string&)> OnEpisodeSelectedAction;
};

}  // namespace game

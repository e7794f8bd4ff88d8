#pragma once

#include "engine/scene/object.h"
#include "game/core/game.h"

#include <string>

namespace game {

class OperationHudLogic;

/// What the nurse says while the player works on a patient: instructions, which tell what is to be done now, and
/// reminders, which go as soon as the player does it.
class NurseAdvice {
public:
    void showOn(Ref<OperationHudLogic> hud) { _hud = hud; }
    /// During a complication she keeps to herself.
    void setSilent(bool isSilent) { _isSilent = isSilent; }

    void instruct(const std::string& id);
    /// Unless it can still be read.
    void repeatInstruction();
    /// Repeats the instruction to a player who has long done nothing.
    void breakSilence(float dt, bool isPlayerBusy);

    void remind(const std::string& id);
    void takeBackReminder();

    /// How the tool is used that the player has just taken. Empty when it needs no words.
    void explainTool(const std::string& id);
    /// The player has completed a step, and doesn't need to hear any more how it is done.
    void endExplanation();

    void hide();
    bool isReminding(const std::string& id) const;
    /// She is just saying this, or an instruction, which tells as much.
    bool isExplaining(const std::string& id) const;
    /// The game time of her newest message, unless it tells only how to use a tool, and not where.
    double spokeAt() const { return _explainsTool ? 0 : _spokeAt; }

private:
    void say(const std::string& id);

    Ref<OperationHudLogic> _hud;
    bool _isSilent = false;
    double _spokeAt = 0;
    /// Since the newest message, or the last touch.
    float _quietSeconds = 0;
    std::string _instruction;
    /// The newest message if it is a reminder.
    std::string _reminder;
    /// The newest message tells how to use a tool.
    bool _explainsTool = false;
};

}  // namespace game

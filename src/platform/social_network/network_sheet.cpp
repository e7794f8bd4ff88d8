/*
 * Puts a question to the player and answers from `destroyed`, the one place that all ways out pass
 * through. Agreeing only sets a flag before the sheet goes; cancelling leaves it unset.
 */
#include "platform/social_network/network_sheet.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "platform/outside.h"
#include "platform/social_network/social_network.h"

namespace platform {
namespace {

const engine::Registered<NetworkSheet> registered;

}  // namespace

void NetworkSheet::describe(engine::Fields& fields) {
    engine::describeMembers(fields, MEMBERS(_title, _text));
    fields.method("Agree", this, &NetworkSheet::Agree);
    fields.method("Cancel", this, &NetworkSheet::Cancel);
}

void NetworkSheet::show(const std::string& title, const std::string& text, Answer answer) {
    auto& sheet = engine::World::get().instantiate("NetworkSheet").require<NetworkSheet>();
    sheet._title->setText(title);
    sheet._text->setText(text);
    sheet._answer = std::move(answer);
    // The hold is a member of the sheet, so it lasts no longer than the sheet does, however that
    // ends.
    sheet._inFront = Outside::sheet.hold();
}

void NetworkSheet::Agree() {
    _agrees = true;
    object().destroy();
}
void NetworkSheet::Cancel() { object().destroy(); }

void NetworkSheet::destroyed() {
    // When the social network is already gone, as it may be during shutdown, the answer is
    // dropped.
    if (_answer && SocialNetwork::exists()) _answer(_agrees);
}

}  // namespace platform

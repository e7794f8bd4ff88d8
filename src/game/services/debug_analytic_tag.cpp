/*
 * Shows testers the recorded analytics calls in two lists: the kinds with their counts, and the
 * single reports of the one kind that is open. Showing the overlay switches recording on and fills
 * the first list; pressing a row there passes its full tag to `toggle`, which fills or empties the
 * second.
 */
#include "game/services/debug_analytic_tag.h"

#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/services/analytics_recorder.h"

namespace game {
namespace {

const Registered<DebugAnalyticTag> registered;
const Registered<DebugAnalyticOverlay> registeredOverlay;

DebugAnalyticTag& addRow(SceneObject& list) {
    return World::get().instantiate("AnalyticTag", &list).require<DebugAnalyticTag>();
}

}  // namespace

void DebugAnalyticTag::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_analyticTag, _analyticTagContent, _timestamp));
    fields.method("ShowTagLog", this, &DebugAnalyticTag::ShowTagLog);
}

void DebugAnalyticTag::Init(const std::string& tag, const std::string& content, const std::string& timestamp,
                            Ref<DebugAnalyticOverlay> overlay) {
    // The label below is shortened, but `toggle` needs the full key of `AllRecords`.
    _completeTag = tag;
    _overlay = overlay;
    // In "AnalyticsManager+TrackLevelStart" the plus is at 16, so the text from 17 on is shown.
    // Without a plus, `npos + 1` wraps to 0 and the whole tag stays.
    _analyticTag->setText(tag.substr(tag.find('+') + 1));
    _analyticTagContent->setText(content);
    _timestamp->setText(timestamp);
}

void DebugAnalyticTag::ShowTagLog() {
    if (_overlay) _overlay->toggle(_completeTag);
}

void DebugAnalyticOverlay::describe(Fields& fields) { describeMembers(fields, MEMBERS(_kinds, _log)); }

void DebugAnalyticOverlay::enabled() {
    AnalyticsRecorder::Recording = true;
    _currentOpenTag.clear();
    _log->destroyAllChildren();
    listKinds();
}

// Runs only when the overlay is enabled, so the counts stand still while it is open.
void DebugAnalyticOverlay::listKinds() {
    _kinds->destroyAllChildren();
    for (const auto& [tag, records] : AnalyticsRecorder::AllRecords)
        addRow(*_kinds).Init(tag, std::to_string(records.size()), "", this);
}

void DebugAnalyticOverlay::toggle(const std::string& tag) {
    _currentOpenTag = _currentOpenTag == tag ? "" : tag;
    // `tag` may refer to a string inside the pressed row. That row lives in `_kinds`, so only
    // `_log` may be cleared here.
    _log->destroyAllChildren();
    const auto kind = AnalyticsRecorder::AllRecords.find(_currentOpenTag);
    if (kind == AnalyticsRecorder::AllRecords.end()) return;
    for (const auto& record : kind->second) addRow(*_log).Init(tag, record.call.dump(), record.Timestamp.toString());
}

}  // namespace game

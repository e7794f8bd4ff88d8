/*
 * Plays the game the way a person would, but from a script: it starts the engine off screen, steps
 * it frame by frame and sends it touches, keys and window events. Frames pass through playFrame,
 * which moves the device's clock and the engine by the same length, so the waits count played time
 * and not real time. Commands find scene objects by path, check that the target can take the
 * input, then play a few frames so the game can react. A restart replaces the engine, while the
 * data folder, window size and network state stay with the player and are given to the next one. A
 * command that can't be carried out throws CommandError with a text for the reader.
 */
#include "tests/driver/player.h"

#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/visual.h"
#include "engine/storage/files.h"
#include "engine/ui/text.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/startup/launch.h"
#include "game/ui/god_box_element.h"
#include "game/ui/god_box_manager.h"
#include "platform/outside.h"
#include "tests/driver/screens.h"
#include "tests/driver/sights.h"
#include "tests/game/veteran.h"
#include "tests/same_run.h"

#include <SDL2/SDL_events.h>
#include <epoxy/gl.h>
#include <fmt/format.h>

#include <array>
#include <chrono>
#include <ctime>
#include <utility>

using namespace engine;

namespace {

/// Now and then the player looks up, also in the middle of a long wait.
constexpr int framesBetweenGlances = 30;

// SDL_PushEvent only queues the events, so a frame has to be played afterwards before the game can
// react to them.
void sendWindowEvents(std::initializer_list<SDL_WindowEventID> happenings) {
    for (const SDL_WindowEventID whatHappened : happenings) {
        SDL_Event event{};
        event.window.type = SDL_WINDOWEVENT;
        event.window.event = static_cast<Uint8>(whatHappened);
        SDL_PushEvent(&event);
    }
}

/// Calls `visit` on every object of all scenes until it answers true.
bool visitAll(const std::vector<std::unique_ptr<SceneObject>>& objects,
              const std::function<bool(SceneObject&)>& visit) {
    for (const auto& object : objects)
        if (visit(*object) || visitAll(object->children(), visit)) return true;
    return false;
}

// The last part of the path is compared with the name first, which spares building whole paths for
// most objects. A "#" and what follows is cut off for that check: "Item#2" is compared as "Item".
// Names that start with "Room" skip it and are judged by their paths alone.
bool isNamedBy(const SceneObject& object, std::string_view path) {
    const std::string_view name = path.substr(path.rfind('/') + 1);
    if (name.substr(0, name.rfind('#')) != object.name && !name.starts_with("Room")) return false;
    // The slash in front makes the path match whole parts only: "Hud" fits "/HospitalMainView/Hud"
    // but not "/BigHud".
    const auto isEndOf = [path](const std::string& whole) {
        return whole.ends_with("/" + std::string(path)) || whole == path;
    };
    return isEndOf("/" + object.path()) || isEndOf("/" + ownPath(object));
}

// Writes one line for the object, indented by two spaces for each level, then its children below
// it. Components follow the name on the same line, texts with their words in quotes.
void writeTree(const SceneObject& object, int depth, std::string& lines) {
    lines += std::string(static_cast<std::size_t>(depth) * 2, ' ') + object.name;
    if (!object.isSelfActive()) lines += " (off)";
    for (const auto& component : object.components()) {
        lines += " " + std::string(SceneObject::typeNameOf(*component));
        if (!component->isEnabled()) lines += "(off)";
        if (const auto* text = dynamic_cast<const Text*>(component.get())) lines += " \"" + text->text() + "\"";
    }
    lines += "\n";
    for (const auto& child : object.children()) writeTree(*child, depth + 1, lines);
}

/// The middle of a control on the window, in pixels.
glm::vec2 middleOf(const Control& control) {
    const SceneObject& object = control.object();
    // The layout is brought up to date first, as the position read below could otherwise still be
    // that of an earlier layout.
    object.require<Place>().layOutNow();
    const auto* canvas = object.componentAbove<Canvas>();
    if (!canvas) throw CommandError(object.path() + " lies on no canvas");
    const std::optional<glm::vec2> pixel = canvas->pixelOf(object.position());
    if (!pixel) throw CommandError("no camera shows " + object.path());
    return *pixel;
}

}  // namespace

// The clock is held and the random numbers are seeded before start(), so that the first scene
// already runs on them. `dataFolder_` is copied from `firstDevice_`, which therefore has to be
// declared before it in the class.
Player::Player(std::filesystem::path dataFolder) : firstDevice_(std::move(dataFolder)), dataFolder_(firstDevice_) {
    platform::Outside::folder = firstDevice_ / "shared";
    device_clock::holdAt(firstMorning());
    seed(seedOfTests());
    start();
}

// Seeds both the game's random numbers on this thread and the lengths of the frames. start()
// doesn't set `framesPlayed_` back, so a restart gives no new chance to choose the seed.
void Player::seed(unsigned value) {
    if (framesPlayed_ > 0) throw CommandError("the seed is chosen before the first frame");
    Random::ofThisThread().seed(value);
    frameLengths.seed(value);
}

// Only works on an untouched store: a key that is already set means an earlier game. The key is
// written before the first frame is played, and the waits at the end go from the hud to a free
// transition to a vanished loading screen, so the next command meets a hospital that takes input.
void Player::beginAsVeteran() {
    if (KeyValueStore::get().integer(game::PrivacyPolicyHelper::acceptedKey) != 0)
        throw CommandError("somebody has played here already");
    KeyValueStore::get().setInteger(game::PrivacyPolicyHelper::acceptedKey, 1);
    if (!playUntil(Veteran::canBeMade, patience)) throw CommandError("the game doesn't start; the log may say why");
    Veteran::make();
    waitFor("HospitalMainView/Hud", patience);
    waitUntil([] { return game::SceneTransitionManager::Instance()->IsAvailableForTransition(); }, "the hospital");
    waitUntilGone("LoadingScreen", patience);
    wait(1);
}

// The old engine is destroyed before the new one is built, so the two never live side by side.
// What belongs to the engine, such as the network state and the sound handler, is set again each
// time; the sounds heard and the frames counted so far carry on.
void Player::start() {
    engine_.reset();
    EngineSettings settings = game::launchSettings(dataFolder_);
    settings.isOffscreen = true;
    settings.windowSize = windowSize_;
    // The own content goes right behind the first root, so launchSettings must have given at least
    // one.
    settings.contentRoots.insert(settings.contentRoots.begin() + 1, ownContent());
    settings.contentRoots.emplace_back(DRIVER_CONTENT_FOLDER);
    engine_.emplace(settings);
    Http::get().reachability = reachability_;
    // The handler holds `this`, so the player has to stay in its place as long as the engine can
    // play sounds.
    AudioOutput::get().onPlay = [this](const SoundClip& clip) {
        sounds_.push_back(fmt::format("{:.2f} {}", Clock::get().realTime(), clip.name()));
    };
    // Comes last, so that the network state and the sound handler are in place before the first
    // scene loads.
    World::get().loadScene(game::firstScene);
}

// Empties the list as it hands it over, so each sound is reported once.
std::vector<std::string> Player::takeSounds() { return std::exchange(sounds_, {}); }

// The device's clock moves before the engine's frame, so code run in that frame already sees the
// new time. The returned length is what the waiting loops add up.
double Player::playFrame() {
    if (Application::get().isQuitting()) throw CommandError("the game has ended");
    const double seconds = frameLengths.take();
    device_clock::pass(TimeSpan::fromSeconds(seconds));
    engine_->unseenFrame(seconds);
    if (++framesPlayed_ % framesBetweenGlances == 0) glance();
    return seconds;
}

// Refreshes the canvases and draws only when a name turns up that hasn't been drawn before.
// Canvases and visuals share the one set of names, so a second object of the same name causes no
// drawing. When `isQuick` is set the canvases are still refreshed, but nothing is drawn or
// remembered.
void Player::glance() {
    bool isAnyNew = false;
    // A canvas counts once at least one of its items is more than half opaque; one that is still
    // fading in gets its turn at a later glance.
    for (Canvas* canvas : Canvas::all())
        if (std::ranges::any_of(canvas->refresh(), [](const Canvas::Item& item) { return item.alpha > 0.5f; }))
            isAnyNew |= !isQuick && drawn_.insert(canvas->object().name).second;
    if (isQuick) return;
    for (const Visual* visual : Visual::all()) isAnyNew |= drawn_.insert(visual->object().name).second;
    if (isAnyNew) engine_->draw();
}

void Player::playFrames(int count) {
    for (int i = 0; i < count; ++i) playFrame();
    glance();
}

// Rounds to the nearest frame, but plays at least one. With frames of 0.02 s, wait(0.1) plays four
// in the loop, until 0.02 is left and no longer exceeds 0.03, and then the last one.
void Player::wait(double seconds) {
    while (seconds > frameLengths.coming() * 1.5) seconds -= playFrame();
    playFrames(1);
}

// The condition is checked before each frame, so one that already holds costs no time. The real
// frame lengths are summed up, so `longest` is in seconds of play.
bool Player::playUntil(const std::function<bool()>& holds, double longest) {
    for (double waited = 0; waited < longest; waited += playFrame())
        if (holds()) return true;
    return false;
}

// An object that exists but is switched off counts as not shown, so waitUntilGone is content with
// either.
bool Player::isShown(std::string_view path) const {
    const SceneObject* object = find(path);
    return object && object->isActive();
}

void Player::waitFor(std::string_view path, double longest) {
    if (!playUntil([&] { return isShown(path); }, longest)) throw CommandError("there is no " + std::string(path));
    playFrames(1);
}

void Player::waitUntilGone(std::string_view path, double longest) {
    if (!playUntil([&] { return !isShown(path); }, longest)) throw CommandError(std::string(path) + " is still there");
    playFrames(1);
}

// Plays a frame before the first check, since a condition such as a free transition may still hold
// from before the request that was just made.
void Player::waitUntil(const std::function<bool()>& holds, const std::string& what) {
    playFrame();
    if (!playUntil(holds, patience)) throw CommandError(what + " doesn't come; the log may say why");
    playFrames(1);
}

void Player::restartAfter(TimeSpan away) {
    device_clock::pass(away);
    start();
}

void Player::restartOn(DateTime moment) {
    device_clock::holdAt(moment);
    start();
}

// The flag has to be cleared while the old profile manager still exists, which is before start()
// takes the engine down. If there is none yet, this is a plain restart.
void Player::killAndStart() {
    if (const auto profiles = game::ProfileManager::Instance()) profiles->ProfileSave = false;
    start();
}

// An empty name returns to the first device; others get a folder of their own below it. The clock,
// the network state and the "shared" folder stay the same for all of them.
void Player::takeUpDevice(const std::string& name) {
    dataFolder_ = name.empty() ? firstDevice_ : firstDevice_ / "devices" / name;
    start();
}

void Player::restartWithWindow(glm::ivec2 size) {
    windowSize_ = size;
    start();
}

// The frame in between lets the game notice that it was left before the clock jumps. The time away
// passes on the device's clock only; the engine gets no long frame for it.
void Player::leaveFor(TimeSpan away) {
    sendWindowEvents({SDL_WINDOWEVENT_HIDDEN, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_FOCUS_LOST});
    playFrame();
    device_clock::pass(away);
    sendWindowEvents({SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_SHOWN, SDL_WINDOWEVENT_FOCUS_GAINED});
    playFrames(1);
}

// Prefers an active match: the search ends at the first active one, and otherwise the first
// inactive one is returned. Scenes are searched before the kept objects. Null means that nothing
// fits, which require() turns into an error.
SceneObject* Player::find(std::string_view path) const {
    SceneObject* found = nullptr;
    const auto visit = [&](SceneObject& object) {
        if (!isNamedBy(object, path)) return false;
        if (!found || object.isActive()) found = &object;
        return object.isActive();
    };
    for (const auto& scene : World::get().scenes())
        if (visitAll(scene->objects(), visit)) return found;
    visitAll(World::get().keptObjects(), visit);
    return found;
}

SceneObject& Player::require(std::string_view path) const {
    if (SceneObject* object = find(path)) return *object;
    throw CommandError("there is no " + std::string(path));
}

// Turns a place counted from the top of the window into one counted from the bottom: in a window
// 600 high, y 100 becomes 500.
glm::vec2 Player::flipped(glm::vec2 place) const {
    return {place.x, static_cast<float>(Window::get().size().y) - place.y};
}

glm::vec2 Player::reached(glm::vec2 place) const {
    const glm::vec2 window = Window::get().size();
    // The edges still count as inside. The condition is written as a negation so that a place that
    // is not a number is refused too.
    if (!(place.x >= 0 && place.y >= 0 && place.x <= window.x && place.y <= window.y))
        throw CommandError(
            fmt::format("no finger reaches {:.0f} {:.0f}: it lies outside of the window", place.x, place.y));
    return flipped(place);
}

// Waits until neither a transition nor a pop-up is under way, then tries the name as a scene and
// after that as a pop-up.
void Player::open(const std::string& name) {
    const auto flow = game::SceneTransitionManager::Instance();
    const auto popUps = game::PopUpManager::Instance();
    if (!flow || !popUps) throw CommandError("the game is not that far yet");
    const auto await = [&](const auto& isReady) { waitUntil(isReady, name); };
    await([&] { return flow->IsAvailableForTransition() && !popUps->IsLoading(); });
    if (const game::SceneModelPtr model = defaultSceneModel(name)) {
        isFullScene(model->sceneIndex) ? flow->LoadSceneAsync(model->sceneIndex, model)
                                       : flow->AddSceneAsync(model->sceneIndex, model);
        await([&] { return flow->IsAvailableForTransition(); });
        // A free transition alone doesn't prove success, as it is also free when the scene never
        // came.
        if (flow->GetLastSceneIndexOnScreen() != model->sceneIndex)
            throw CommandError(name + " didn't open; the log says why");
    } else if (const auto popUp = defaultPopUpModel(name)) {
        popUps->ShowPopUp(popUp);
        await([&] {
            const auto shown = popUps->CurrentPopUpController();
            return shown && shown->popUpIndex == popUp->popUpIndex;
        });
    } else {
        throw CommandError("there is no screen " + name);
    }
}

// Adds the scene to those already loaded, after removing what the previous look brought in.
// `lookedAt_` changes only once loading has succeeded, which has to happen within 60 frames.
void Player::look(std::string scene) {
    if (lookedAt_)
        for (const auto& object : lookedAt_->objects()) object->destroy();
    SceneFiles::get().forget();
    const auto load = World::get().addScene(std::move(scene));
    for (int frame = 0; frame < 60 && !load->isDone; ++frame) playFrame();
    if (!load->isDone || load->hasFailed) throw CommandError("the log says what is wrong with it");
    lookedAt_ = load->scene;
    wait(1);
}

// Differs from look() in that it goes through loadScene instead of adding to the scenes there.
void Player::view(std::string scene) {
    SceneFiles::get().forget();
    const auto load = World::get().loadScene(std::move(scene));
    for (int frame = 0; frame < 60 && !load->isDone; ++frame) playFrame();
    if (!load->isDone || load->hasFailed) throw CommandError("the log says what is wrong with it");
    wait(1);
}

// Gives the median real time of a frame and the mean processor time, both in milliseconds. The
// median keeps a single slow frame from distorting the result. The processor time covers the whole
// process: 0.5 s over the 25 frames gives 20 ms, and with several busy threads it can exceed the
// real time.
Player::Pace Player::measurePace() {
    std::array<double, 25> times{};
    const std::clock_t worked = std::clock();
    for (double& time : times) {
        const auto begun = std::chrono::steady_clock::now();
        playFrame();
        engine_->draw();
        // Waits for the graphics commands to be finished, so that their time is counted in this
        // frame.
        glFinish();
        time = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count();
    }
    const double all = 1000.0 * static_cast<double>(std::clock() - worked) / CLOCKS_PER_SEC / times.size();
    // Only the middle element has to end up in its sorted place, so a full sort isn't needed.
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    return {times[times.size() / 2], all};
}

void Player::tap(std::string_view path) { tap(require(path)); }

// Touches the middle of the control on the object or below it, after making sure that a finger
// there would reach that very control. The touch goes in as a place on the window, so the game's
// own hit test still decides what happens.
void Player::tap(SceneObject& object) {
    if (!object.isActive()) throw CommandError(object.path() + " is not active");
    auto* control = object.componentBelow<Control>();
    if (!control) throw CommandError(object.path() + " is no control");
    if (!control->canBePressed()) throw CommandError(object.path() + " can't be pressed now");
    if (!EventSystem::active()) throw CommandError("the screen takes no touches now");
    const glm::vec2 middle = middleOf(*control);
    const Ui::Hit hit = Ui::get().hitTest(middle);
    // Controls are compared, not graphics, so a graphic that leads to the same control doesn't
    // count as covering it.
    if (hit.control.get() != control) {
        throw CommandError(object.path() + " is covered by " +
                           (hit.graphic ? hit.graphic->object().path() : "nothing: it lies outside of the screen"));
    }
    touch(middle);
}

// Does the next step the game points to and returns the path of what was touched. An open guide
// goes before a mark, and marks without a control are passed over; of several, the last one
// counts.
std::string Player::follow(double longest) {
    const auto freeMark = [] {
        Mark last{};
        for (const Mark& mark : marks())
            if (mark.control) last = mark;
        return last;
    };
    // The guide leaves it in the light, or wants to be answered by a touch anywhere.
    const auto explainedControl = [] {
        std::string path;
        World::get().forEachComponent([&](Component& each) {
            if (const auto* element = dynamic_cast<const game::ControlGodBoxElement*>(&each))
                path = element->object().path() + (element->control() ? "/Frame" : "/Anywhere");
        });
        return path;
    };
    for (double waited = 0; waited < longest; waited += playFrame()) {
        if (game::GodBoxManager::isGodBoxOpen()) {
            // The path is looked up only after this pause, as the guide may change meanwhile. The
            // pause is counted towards `longest`.
            wait(0.5);
            waited += 0.5;
            if (const std::string path = explainedControl(); !path.empty() && EventSystem::active()) {
                tap(path);
                // Another one may follow.
                waitUntilGone(path, longest);
                return path;
            }
        } else if (const Mark mark = freeMark(); mark.control && EventSystem::active()) {
            // The path is copied before the touch, because the touch may destroy the control.
            const std::string path = mark.control->object().path();
            touch(mark.pixel);
            return path;
        }
    }
    throw CommandError("nothing is marked");
}

void Player::tapAt(glm::vec2 place) { touch(reached(place)); }

// Frames are played between down and up, so the game sees the finger resting and not both changes
// at once.
void Player::touch(glm::vec2 pixel) {
    Input::get().touchBegins(0, pixel);
    playFrames(2);
    Input::get().touchEnds(0, pixel);
    playFrames(2);
}

// The finger stays down between calls until "up", so gestures with several fingers can be put
// together from single commands.
void Player::moveFinger(int number, const std::string& what, glm::vec2 place) {
    Input& input = Input::get();
    if (what == "down")
        input.touchBegins(number, reached(place));
    else if (what == "to")
        input.touchMoves(number, reached(place));
    else if (what == "up")
        input.touchEnds(number, reached(place));
    else
        throw CommandError("a finger can't go " + what);
    playFrames(1);
}

// Needs at least two points. All of them are checked before the finger goes down, so a point
// outside of the window leaves no touch behind.
void Player::drag(const std::vector<glm::vec2>& points, double seconds) {
    std::vector<glm::vec2> pixels;
    for (const glm::vec2& point : points) pixels.push_back(reached(point));
    Input::get().touchBegins(0, pixels.front());
    playFrame();
    // The finger moves by the clock, however few frames there are.
    const auto pieces = static_cast<double>(pixels.size() - 1);
    double time = 0;
    do {
        time += frameLengths.coming();
        // `way` counts the pieces covered so far and `piece` is the one the finger is on. With
        // three points and 1 s, 0.75 s gives way 1.5 and piece 1, halfway from the second point to
        // the third. At the end way is 2, but piece is held at 1, so that `from + 1` stays within
        // the list.
        const double way = std::min(time / seconds, 1.0) * pieces, piece = std::min(std::floor(way), pieces - 1);
        const auto from = static_cast<std::size_t>(piece);
        Input::get().touchMoves(0, glm::mix(pixels[from], pixels[from + 1], static_cast<float>(way - piece)));
        playFrame();
    } while (time < seconds);
    Input::get().touchEnds(0, pixels.back());
    playFrames(1);
}

// Plays one frame for each step and one more; the sign of `steps` doesn't matter for that.
void Player::pinch(glm::vec2 center, int steps) {
    Input::get().pinch(reached(center), steps);
    playFrames(std::abs(steps) + 1);
}

void Player::pressBack() {
    Input::get().pressBack();
    playFrames(1);
}

void Player::type(const std::string& text) {
    Input::get().type(text);
    playFrames(1);
}

// The effect is played only if AttractorType has a value of the same name as the reward's kind and
// a starting object is named. If that object is missing, require() throws before any reward is
// given.
void Player::giveReward(game::MissionRewardType kind, const std::string& text, std::string_view fromPath) {
    using game::MissionManager;
    const auto counter = enumValue<game::AttractorType>(enumName(kind));
    if (counter && !fromPath.empty())
        game::SceneTransitionManager::Instance()->CurrentSceneController()->PlayWorldUiVfx(require(fromPath), *counter,
                                                                                           false);
    MissionManager::Instance()->giveReward(MissionManager::ParseRewardAmount(kind, text), kind,
                                           MissionManager::ParseRewardId(kind, text), "Driver", "");
    playFrames(1);
}

// Kept in the player as well, so that start() can set it again on the next engine.
void Player::setNetwork(NetworkReachability reachability) { Http::get().reachability = reachability_ = reachability; }

// Changes a copy in the player's own content and leaves the original alone. Each call first
// removes the device's bundles and the earlier copy, so at most one file is spoiled at a time, and
// "whole" needs nothing more.
void Player::spoilServer(const std::string& bundle, const std::string& how) {
    namespace fs = std::filesystem;
    const std::string server = "Dulmora-assets";
    fs::remove_all(dataFolder_ / "bundles");
    fs::remove_all(ownContent() / server);
    if (how == "whole") return;
    // The original is looked up after the old copy is gone, as the own content is one of the roots
    // and could otherwise answer itself.
    const fs::path copy = ownContent() / server, original = Content::get().folder(server + "/Veldry").parent_path();
    fs::create_directories(copy);
    fs::copy(original, copy, fs::copy_options::recursive);
    // Only the first file of that name is changed. "truncated" keeps the first half, so 1001 bytes
    // become 500.
    for (const auto& file : fs::recursive_directory_iterator(copy)) {
        if (!file.is_regular_file() || file.path().filename() != bundle) continue;
        if (how == "missing")
            fs::remove(file);
        else if (how == "truncated")
            fs::resize_file(file, file.file_size() / 2);
        else if (how == "broken")
            writeFile(file, "<html>Not found</html>");
        else
            throw CommandError("a server's file can be missing, truncated, broken or whole");
        return;
    }
    throw CommandError("the server has no " + bundle);
}

void Player::takePicture(const std::filesystem::path& png) {
    // The first time asks for the pictures that come in the background.
    for (int i = 0; i < 2; ++i) engine_->draw();
    Window::get().savePicture(png);
}

// Joins the texts that are running and not empty with spaces and turns line breaks into spaces, so
// the answer is one line: "Level" and "5\nstars" give "Level 5 stars".
std::string Player::textOf(std::string_view path) const {
    SceneObject& object = require(path);
    if (!object.isActive()) throw CommandError(object.path() + " is not active");
    std::string words;
    for (const Text* label : object.componentsBelow<Text>())
        if (label->isRunning() && !label->text().empty()) words += (words.empty() ? "" : " ") + label->text();
    std::ranges::replace(words, '\n', ' ');
    return words;
}

// Without a path it lists the loaded scenes, which leaves out the kept objects; those can still be
// reached by naming their path.
std::string Player::tree(std::string_view path) const {
    std::string lines;
    if (!path.empty()) {
        writeTree(require(path), 0, lines);
        return lines;
    }
    for (const auto& scene : World::get().scenes()) {
        lines += "[" + scene->name + "]\n";
        for (const auto& object : scene->objects()) writeTree(*object, 1, lines);
    }
    return lines;
}

// Covers the active scene only, with the names of its topmost objects and not of their children.
std::string Player::scenes() const {
    std::string lines = World::get().activeScene().name + "\n";
    for (const auto& object : World::get().activeScene().objects()) {
        lines += "  " + object->name + "\n";
    }
    return lines;
}

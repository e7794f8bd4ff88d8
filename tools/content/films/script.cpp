/*
 * Reads a film script, one line at a time, into a list of scenes. A scene or card line opens a new
 * scene; the lines after it set its look and title or add scenery, actors and actions, so their
 * order carries meaning: an action goes to the actor named last. The helpers take their words from
 * the stream of the line and throw when something is wrong, and readScript adds the file and the
 * line's number.
 */
#include "films/script.h"

#include <fmt/format.h>

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace tools {
namespace {

// A word that is missing and one that doesn't fit the type, such as a letter for a number, both
// end here.
template <class Value>
Value next(std::istream& words) {
    Value value;
    if (!(words >> value)) throw std::runtime_error("something is missing");
    return value;
}
glm::vec2 nextPlace(std::istream& words) {
    const auto x = next<float>(words);
    return {x, next<float>(words)};
}
glm::vec3 nextLook(std::istream& words) {
    const glm::vec2 place = nextPlace(words);
    return {place, next<float>(words)};
}

std::vector<std::string> splitLines(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text);
    // Blanks before each part are skipped here and those behind it are cut below: "One | two "
    // gives "One" and "two". Nothing between two bars gives an empty line.
    for (std::string line; std::getline(stream >> std::ws, line, '|');) {
        line.erase(line.find_last_not_of(' ') + 1);
        lines.push_back(line);
    }
    return lines;
}

Scenery readScenery(const std::string& word, std::istream& words) {
    Scenery piece;
    if (word == "stand") {
        piece.kind = Scenery::Kind::Toy;
        // These reads need no check of their own: when one fails the stream stays failed, and
        // nextPlace throws.
        words >> piece.toy >> piece.loop;
        piece.at = nextPlace(words);
        piece.size.x = next<float>(words);
        return piece;
    }
    piece.kind = word == "box" ? Scenery::Kind::Box : Scenery::Kind::Ball;
    piece.at = nextPlace(words);
    piece.size = nextPlace(words);
    // One colour serves for both edges until a second one replaces the lower. Below, any word but
    // "round" and "soft" is taken as that second colour.
    piece.top = piece.bottom = next<std::string>(words);
    for (std::string more; words >> more;)
        if (more == "round")
            piece.radius = next<float>(words);
        else if (more == "soft")
            piece.softness = next<float>(words);
        else
            piece.bottom = more;
    return piece;
}

Actor readActor(std::istream& words) {
    Actor actor;
    words >> actor.toy >> actor.loop;
    actor.at = nextPlace(words);
    actor.size = next<float>(words);
    for (std::string more; words >> more;)
        if (more == "mirrored")
            actor.isMirrored = true;
        else if (more == "rolls")
            actor.rolls = true;
        else
            throw std::runtime_error("actors don't know \"" + more + "\"");
    return actor;
}

Action readAction(const std::string& word, std::istream& words) {
    using enum Action::Kind;
    Action action;
    // The time is read before the word is checked: "jumps" alone is missing something, while
    // "jumps 2" is an unknown word.
    action.at = next<double>(words);
    if (word == "comes") {
        action.kind = Comes;
    } else if (word == "leaves") {
        action.kind = Leaves;
    } else if (word == "goes") {
        action.kind = Goes;
        action.to = nextPlace(words);
        action.seconds = next<double>(words);
    } else if (word == "does" || word == "thinks") {
        action.kind = word == "does" ? Does : Thinks;
        action.what = next<std::string>(words);
    } else {
        throw std::runtime_error("films don't know \"" + word + "\"");
    }
    return action;
}

void readLine(const std::string& line, std::vector<Scene>& scenes) {
    // Behind other words a comment needs a blank before it, so // within a word stays.
    std::istringstream words(line.substr(0, line.find(" //")));
    std::string word;
    if (!(words >> word) || word.starts_with("//")) return;
    if (word == "scene" || word == "card") {
        Scene scene;
        scene.seconds = next<double>(words);
        scene.mood = next<std::string>(words);
        std::string text;
        if (word == "card" && std::getline(words, text)) scene.card = splitLines(text);
        scenes.push_back(std::move(scene));
        return;
    }
    if (scenes.empty()) throw std::runtime_error("a film begins with a scene");
    Scene& scene = scenes.back();
    if (word == "look") {
        scene.look = scene.lookAtEnd = nextLook(words);
        // Any word between two looks makes the camera move from one to the other, as in "look 480
        // 270 1 to 300 200 2".
        if (std::string to; words >> to) scene.lookAtEnd = nextLook(words);
    } else if (word == "fresh") {
        scene.isFresh = true;
    } else if (word == "title") {
        scene.titleComes = next<double>(words);
        std::getline(words >> std::ws, scene.title);
    } else if (word == "box" || word == "ball" || word == "stand") {
        scene.scenery.push_back(readScenery(word, words));
    } else if (word == "actor") {
        scene.actors.push_back(readActor(words));
    } else {
        const Action action = readAction(word, words);
        if (scene.actors.empty()) throw std::runtime_error("nobody is there to do that");
        scene.actors.back().actions.push_back(action);
    }
}

}  // namespace

std::vector<Scene> readScript(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("there is no " + file.string());
    std::vector<Scene> scenes;
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        // Counted before the line is read, so the first line is 1, and empty lines count too.
        ++number;
        try {
            readLine(line, scenes);
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("{}, line {}: {}", file.string(), number, error.what()));
        }
    }
    return scenes;
}

}  // namespace tools

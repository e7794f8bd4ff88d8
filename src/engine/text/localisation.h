#pragma once

#include "engine/base/service.h"

#include <concepts>
#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Every text that the player reads, by key ("Area/Key"), in the chosen language.
///
/// A language is the file `en.json` or all files of the folder `en/`. Areas are objects in them, as deep as wanted:
/// `{ "General": { "Message_Confirm": "OK" } }`. A term that counts things may have a second entry for several of
/// them: `"Vaccine": "Vaccine", "Vaccine[many]": "Vaccines"`.
class Localisation : public Service<Localisation> {
public:
    /// Starts in the device's language when it is there, else in English.
    explicit Localisation(std::filesystem::path folder);

    /// The text of a key. An empty key gives an empty text. A missing term gives the English text, else the key
    /// itself, and is logged once.
    std::string lookup(std::string_view key) const;
    /// Whether the current language has this very term.
    bool has(std::string_view key) const { return texts_.contains(key); }

    /// The current language's code, such as "en".
    const std::string& currentLanguage() const { return language_; }
    /// What the player has set the device to, such as "fr" or "fr_CA", whether or not there are texts in it.
    static std::string deviceLanguage();
    /// The languages that have texts, by code.
    std::vector<std::string> languages() const;
    /// Nothing happens, and the answer is false, when there are no texts in that language.
    bool setLanguage(std::string_view code);
    /// The code of a language by its English name: "English (United States)" gives "en". Empty when it has no texts.
    std::string codeOfLanguageNamed(std::string_view englishName) const;

    /// Reads the files again.
    void reload();
    /// Grows whenever the texts change, so that a label sees when to look its term up again.
    std::uint64_t revision() const { return revision_; }

private:
    using Texts = std::map<std::string, std::string, std::less<>>;

    Texts read(const std::string& language) const;

    std::filesystem::path folder_;
    std::string language_;
    Texts texts_, englishTexts_;
    std::uint64_t revision_ = 0;
    mutable std::set<std::string, std::less<>> reportedMissing_;
};

/// The text of a key in the player's language.
inline std::string localised(std::string_view key) { return Localisation::get().lookup(key); }

/// A value that a text names: a text or a whole number. Other numbers are written by a `Culture` first.
struct TextArgument {
    TextArgument(std::string_view value) : text(value) {}
    TextArgument(const std::string& value) : text(value) {}
    TextArgument(const char* value) : text(value) {}
    TextArgument(std::integral auto value) : text(std::to_string(value)) {}

    std::string text;
};

/// Puts the arguments in the places {0}, {1}... of a text. A place without an argument stays as it is written.
std::string formatText(std::string_view pattern, const std::vector<TextArgument>& arguments);

}  // namespace engine

/*
 * Fills a map from keys to texts out of a language's JSON files and answers lookups from it. Only
 * `reload` changes the maps: it reads the chosen language, with English beside it for missing
 * terms, forgets what was reported and raises the revision. The constructor and `setLanguage` pick
 * from what `languages` finds and then reload. `formatText` stands apart and works on whatever
 * pattern it is given.
 */
#include "engine/text/localisation.h"

#include "engine/assets/content.h"
#include "engine/base/log.h"
#include "engine/storage/files.h"

#include <unicode/locid.h>

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view english = "en";
constexpr std::string_view pluralSuffix = "[many]";

std::string englishNameOf(const icu::Locale& locale) {
    icu::UnicodeString name;
    std::string result;
    return locale.getDisplayName(icu::Locale::getEnglish(), name).toUTF8String(result);
}

/// "en" with the region where most of its speakers live: "English (United States)".
std::string englishNameWithRegion(const std::string& code) {
    icu::Locale locale = icu::Locale::createFromName(code.c_str());
    UErrorCode status = U_ZERO_ERROR;
    // This makes "en" into "en_Latn_US". The new locale below takes only language and country, or
    // the script would show in the name.
    locale.addLikelySubtags(status);
    return englishNameOf(icu::Locale(locale.getLanguage(), locale.getCountry()));
}

std::vector<fs::path> filesOf(const fs::path& folder, const std::string& language) {
    std::vector<fs::path> files;
    if (const fs::path single = folder / (language + ".json"); fs::exists(single)) files.push_back(single);
    if (fs::is_directory(folder / language))
        for (const auto& entry : fs::recursive_directory_iterator(folder / language))
            if (entry.path().extension() == ".json") files.push_back(entry.path());
    // `read` keeps the first text of a key, so the order must not depend on how the system lists a
    // folder. Files in "en/" sort before "en.json".
    std::ranges::sort(files);
    return files;
}

}  // namespace

Localisation::Localisation(fs::path folder) : folder_(std::move(folder)), language_(english) {
    const std::string ofDevice = icu::Locale::getDefault().getLanguage();
    if (std::ranges::count(languages(), ofDevice)) language_ = ofDevice;
    reload();
}

std::string Localisation::deviceLanguage() { return icu::Locale::getDefault().getName(); }

std::string Localisation::lookup(std::string_view key) const {
    const bool isPlural = key.ends_with(pluralSuffix);
    const std::string_view singular = key.substr(0, key.size() - (isPlural ? pluralSuffix.size() : 0));
    if (singular.empty()) return {};

    // Many languages, and many words, need no plural entry of their own.
    const auto find = [&](const Texts& texts) {
        // For "Vaccine[many]" this tries that very key, then "Vaccine". Each language is searched
        // for both in turn, so a singular in the current one comes before an English plural.
        const auto found = texts.find(key);
        return found != texts.end() ? found : texts.find(singular);
    };
    if (const auto found = find(texts_); found != texts_.end()) return found->second;
    // The set holds the singular, so both forms of a term give one warning between two reloads.
    if (reportedMissing_.emplace(singular).second) log::warning("no text in \"{}\" for {}", language_, singular);
    const auto found = find(englishTexts_);
    return found != englishTexts_.end() ? found->second : std::string(singular);
}

std::vector<std::string> Localisation::languages() const {
    // The set gives a code once when a language has both a file and a folder. With `none` passed,
    // a folder that can't be opened gives an empty list instead of an exception.
    std::set<std::string> codes;
    std::error_code none;
    for (const auto& entry : fs::directory_iterator(folder_, none))
        if (entry.is_directory() || entry.path().extension() == ".json") codes.insert(entry.path().stem().string());
    return {codes.begin(), codes.end()};
}

bool Localisation::setLanguage(std::string_view code) {
    if (!std::ranges::count(languages(), code)) return false;
    // Without a reload the revision stays the same, so no label looks its term up again for
    // nothing.
    if (code == language_) return true;
    language_ = code;
    reload();
    return true;
}

std::string Localisation::codeOfLanguageNamed(std::string_view englishName) const {
    for (const std::string& code : languages())
        if (englishNameOf(icu::Locale::createFromName(code.c_str())) == englishName ||
            englishNameWithRegion(code) == englishName)
            return code;
    return {};
}

void Localisation::reload() {
    texts_ = read(language_);
    // When English is the chosen language, a second copy would find nothing more.
    englishTexts_ = language_ == english ? Texts() : read(std::string(english));
    reportedMissing_.clear();
    ++revision_;
}

Localisation::Texts Localisation::read(const std::string& language) const {
    Texts texts;
    for (const fs::path& file : filesOf(folder_, language)) {
        // A lambda can't name itself, so it is handed in as `self`. Areas add up on the way down:
        // "General" gives "General/", and "Message_Confirm" in it becomes
        // "General/Message_Confirm".
        const auto add = [&](const auto& self, const std::string& area, const Json& terms) -> void {
            for (const auto& [name, value] : terms.items()) {
                const std::string key = area + name;
                if (value.is_object())
                    self(self, key + "/", value);
                else if (!value.is_string())
                    log::error("{}: {} is no text", file.string(), key);
                else if (!texts.emplace(key, value.template get<std::string>()).second)
                    log::error("{}: {} has a text already", file.string(), key);
            }
        };
        // Caught for each file, so one that can't be read or parsed leaves the texts of the others
        // in place.
        try {
            add(add, "", parseCommentedJson(readFile(file)));
        } catch (const std::exception& error) {
            log::error("{}: {}", file.string(), error.what());
        }
    }
    return texts;
}

// Arguments go straight into the result and aren't searched for places, so a "{1}" inside one
// stays as it is.
std::string formatText(std::string_view pattern, const std::vector<TextArgument>& arguments) {
    std::string result;
    while (!pattern.empty()) {
        const std::size_t open = std::min(pattern.find('{'), pattern.size());
        result += pattern.substr(0, open);
        pattern.remove_prefix(open);
        if (pattern.empty()) break;

        std::size_t place = 0;
        const char* end = pattern.data() + pattern.size();
        const auto [after, error] = std::from_chars(pattern.data() + 1, end, place);
        // With one argument, "{0}" is a place and takes three characters off the pattern. "{0",
        // "{x}" and "{1}" are none: only the brace is copied, and the next turn copies the rest as
        // plain text.
        const bool isPlace = error == std::errc() && after != end && *after == '}' && place < arguments.size();
        result += isPlace ? std::string_view(arguments[place].text) : pattern.substr(0, 1);
        pattern.remove_prefix(isPlace ? static_cast<std::size_t>(after + 1 - pattern.data()) : 1);
    }
    return result;
}

}  // namespace engine

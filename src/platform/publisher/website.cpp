/*
 * Turns the part of an address that follows the site's home into a key for localised texts, and
 * shows those on a card with the look of a web page.
 */
#include "platform/publisher/website.h"

#include "engine/app/application.h"
#include "engine/text/localisation.h"
#include "platform/publisher/splash_screen_card.h"

#include <algorithm>
#include <string_view>

namespace platform {

void website::open(const std::string& address) {
    constexpr std::string_view home = "https://whiskerfield.example/";
    if (!address.starts_with(home)) return engine::Application::openWebPage(address);
    // With "help/faq" after the home, the title's key becomes "Website/help_faq_Title".
    std::string page = address.substr(home.size());
    std::ranges::replace(page, '/', '_');
    // The function in `onClose` does nothing but has to be there: without it the card would have
    // no way to be closed.
    SplashScreenCard::show({.picture = "pictures/toys/DefaultHospital-good.dds",
                            .title = engine::localised("Website/" + page + "_Title"),
                            .text = engine::localised("Website/" + page + "_Text"),
                            .onClose = [] {},
                            .look = "WebPage"});
}

}  // namespace platform

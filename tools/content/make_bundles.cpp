// Packs the game's bundles: make_bundles SERVER_FOLDER PLATFORM CONTENT_FOLDER...

#include "bundles/bundle_builder.h"
#include "engine/assets/content.h"

#include <cstdio>
#include <exception>

int main(int count, char** arguments) {
    // The count includes the program's own name, so 4 means the server folder, the platform and at
    // least one content folder. Fewer end with 2 and no message.
    if (count < 4) return 2;
    try {
        buildBundles(engine::Content({arguments + 3, arguments + count}), arguments[1], arguments[2]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The bundles can't be made: %s\n", error.what());
        return 1;
    }
}

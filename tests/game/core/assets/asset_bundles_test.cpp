/*
 * Builds real bundles into a temporary folder, serves them by file URL and checks how
 * AssetBundleManager loads, keeps, refuses and closes them. openServer() stands for a start of the
 * game: it rebuilds the bundles, makes a new manager and waits for its manifest, while what
 * earlier managers stored stays on disk. The helper text() then loads one asset and reduces the
 * outcome to a word. Later tests leave the fixture's manager aside and set up the one behind
 * Instance(), for screens and pictures that ask for bundles themselves. Requests are answered over
 * frames, so pass() stands between asking and checking.
 */
#include "bundles/bundle_builder.h"
#include "engine/base/log.h"
#include "engine/render/texture.h"
#include "engine/ui/image.h"
#include "game/core/assets/asset_bundle_load_root.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/assets/pictures.h"
#include "game/core/coroutine_runner.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "tests/game/core/connection/online_fixture.h"

#include <gmock/gmock.h>

using namespace game;

namespace {

/// A small asset server in a folder.
class AssetBundlesTest : public OnlineTest {
protected:
    // The set covers a bundle with a dependency (rooms needs shared), one without files, and one
    // in two variants, tree.winter and tree.summer. The files have to be written before
    // openServer() builds from them.
    AssetBundlesTest() {
        write("bundles/rooms.json", R"({"files": ["art/templates/"], "dependencies": ["shared"]})");
        write("art/templates/wards/Ward.json", R"({"name": "Ward", "children": [{"template": "Pill"}]})");
        write("bundles/storeoffers.json", R"({"files": []})");  // its pictures are made while the game is built
        write("bundles/shared.json", R"({"files": ["art/shared.txt"]})");
        write("art/shared.txt", "shared");
        for (const std::string variant : {"winter", "summer"}) {
            write("bundles/tree." + variant + ".json", R"({"files": ["art/)" + variant + R"(/"]})");
            write("art/" + variant + "/Tree.txt", variant);
        }
        openServer();
    }

    /// As at the start of the game.
    void openServer() {
        // Called again later in a test, this also picks up files changed since the last build.
        buildBundles(content, folder() / "server", AssetBundleManager::GetPlatformName());
        manager = &root.addChild("Manager").add<AssetBundleManager>();
        // The slash at the end belongs to the URL, as file names are put right behind it.
        manager->SetSourceAssetBundleURL(fileUrl(files_) + "/");
        const auto manifest = manager->Initialize();
        pass(0.5);
        EXPECT_TRUE(manifest->IsDone());
        EXPECT_FALSE(manifest->HasErrors());
    }
    // Gives the text, "error" for a failed load, or "none" if the load went well without finding
    // such a text. Each call counts as one more user of the bundle, which stays open until
    // UnloadAssetBundle is called as often.
    std::string text(const std::string& bundle, const std::string& asset) {
        const auto operation = manager->LoadAssetAsync(bundle, asset);
        pass(0.5);
        EXPECT_TRUE(operation->IsDone());
        const auto found = operation->GetAsset<TextAsset>();
        return found ? found->text : operation->HasErrors() ? "error" : "none";
    }

    // The folder in which buildBundles puts the finished files. Tests serve from it and also
    // change or remove files in it. It is set before the constructor's body, which already needs
    // it through openServer().
    const std::filesystem::path files_ =
        folder() / "server_prod1/AssetBundles" / AssetBundleManager::GetPlatformName() / "1";
    AssetBundleManager* manager = nullptr;
};

TEST_F(AssetBundlesTest, BundlesComeOnceWithAllTheyNeed) {
    // Two requests for one asset at once have to end with the same object, not with two copies.
    const auto ward = manager->LoadAssetAsync("rooms", "Ward"), again = manager->LoadAssetAsync("rooms", "Ward");
    const auto missing = manager->LoadAssetAsync("rooms", "Garage");
    EXPECT_TRUE(manager->IsAnyDownloadRunning());
    pass(0.5);
    EXPECT_FALSE(manager->IsAnyDownloadRunning());
    const auto asset = ward->GetAsset<TemplateAsset>();
    EXPECT_EQ(asset, again->GetAsset<TemplateAsset>());
    // The template is known to the world by name once its bundle is loaded, and the Pill inside it
    // is resolved too.
    EXPECT_NE(world.instantiate(asset->name).find("Pill/Label"), nullptr);
    EXPECT_TRUE(missing->IsDone());
    // A bundle without the asset is no failure: the operation is done, has no error and gives
    // nothing.
    EXPECT_FALSE(missing->HasErrors());

    EXPECT_EQ(text("tree", "Tree"), "summer");
    // The first variant in the list that exists wins: there is no autumn, so winter comes before
    // summer.
    manager->ActiveVariants = {"autumn", "winter", "summer"};
    EXPECT_EQ(text("tree", "Tree"), "winter");

    // What is here already needs no server, and what has changed is fetched anew.
    std::filesystem::remove(files_ / "tree.winter");
    write("art/summer/Tree.txt", "hot summer");
    const auto unchanged = std::filesystem::last_write_time(files_ / "shared");
    openServer();
    // Gone from the server, so the winter tree below can only come from what an earlier start
    // stored.
    std::filesystem::remove(files_ / "tree.winter");
    // A rebuild leaves a bundle alone whose content is the same.
    EXPECT_EQ(std::filesystem::last_write_time(files_ / "shared"), unchanged);
    EXPECT_EQ(text("tree", "Tree"), "hot summer");
    manager->ActiveVariants = {"winter"};
    EXPECT_EQ(text("tree", "Tree"), "winter");
}

TEST_F(AssetBundlesTest, WhatCantBeTrustedIsRefused) {
    // Changed after the manifest was read, so the file no longer is what the manifest describes.
    write("server_prod1/AssetBundles/Linux/1/shared", "something else");
    EXPECT_EQ(text("shared", "shared"), "error");
    EXPECT_EQ(text("rooms", "Ward"), "error");  // it needs the other one
    // A name that leads out of the folder is refused like an unknown one, while tree.summer, a
    // variant by its full name, still loads.
    EXPECT_EQ(text("../data/secret", "secret"), "error");
    EXPECT_EQ(text("unknown", "thing"), "error");
    EXPECT_EQ(text("tree.summer", "Tree"), "summer");
    EXPECT_EQ(popUp(), "BaseSmallPopUp");
    // Whoever waits for all downloads must not go on without them.
    EXPECT_TRUE(manager->IsAnyDownloadRunning());
    EXPECT_FALSE(application.isQuitting());
    // The game quits when the message is closed, not when it appears.
    PopUpManager::Instance()->CloseCurrentPopUp(true);
    pass(0.5);
    EXPECT_TRUE(application.isQuitting());
}

TEST_F(AssetBundlesTest, ABundleClosesWithItsLastUserAndTakesAlongWhatOnlyItNeeded) {
    // The error text is of no interest here; a bundle that isn't open gives null.
    const auto isOpen = [&](const std::string& bundle) {
        std::string error;
        return manager->GetLoadedAssetBundle(bundle, error) != nullptr;
    };
    text("rooms", "Ward");
    text("rooms", "Ward");
    // Two loads made two users, so the first unload leaves the bundle open. The second closes it
    // together with shared, which nothing else had asked for.
    manager->UnloadAssetBundle("rooms");
    EXPECT_TRUE(isOpen("rooms"));
    manager->UnloadAssetBundle("rooms");
    EXPECT_FALSE(isOpen("rooms"));
    EXPECT_FALSE(isOpen("shared"));
    EXPECT_EQ(text("shared", "shared"), "shared");
}

TEST_F(AssetBundlesTest, ADownloadThatFailedIsFetchedForTheNextStart) {
    std::filesystem::rename(files_ / "shared", files_ / "away");
    EXPECT_EQ(text("shared", "shared"), "error");
    // The file is back, but this run has already failed on it and goes on reporting a running
    // download.
    std::filesystem::rename(files_ / "away", files_ / "shared");
    pass(6);
    EXPECT_TRUE(manager->IsAnyDownloadRunning()) << "this run has gone without it";
    openServer();
    // Taken away before it is asked for, so the text has to come from a copy that was fetched
    // earlier.
    std::filesystem::remove(files_ / "shared");
    EXPECT_EQ(text("shared", "shared"), "shared");
}

TEST_F(AssetBundlesTest, AScreensArtIsThereBeforeTheScreen) {
    root.add<CoroutineRunner>();
    // "None" stands for no bundle, so these assets come from the game's own content. The nameless
    // loader has nothing to load and must not keep the screen waiting.
    write("templates/Screen.json", R"({
        "name": "Screen", "AssetBundleLoadRoot": {"_activateAfterABLoad": "Late"},
        "children": [
            {"name": "Picture", "Image": {}, "AssetLoaderAsyncImage": {"_assetName": "🐈", "_bundleName": "None"}},
            {"name": "Place", "AssetLoaderAsyncPrefab": {"_assetName": "Pill", "_bundleName": "None"}},
            {"name": "Nameless", "AssetLoaderAsyncPrefab": {}},
            {"name": "Late", "active": false}
        ]})");
    SceneObject& screen = world.instantiate("Screen");
    auto& loadRoot = screen.require<AssetBundleLoadRoot>();
    const RoutineHandle load = loadRoot.start(loadRoot.LoadAllRootABs(true));
    pass(1);
    EXPECT_FALSE(load.isRunning());
    EXPECT_EQ(screen.find("Picture")->require<Image>().picture(), "🐈");
    EXPECT_EQ(screen.find("Place")->children().size(), 1u);
    // Late starts inactive and is switched on because the load root names it in
    // _activateAfterABLoad.
    EXPECT_TRUE(screen.find("Late")->isActive());
}

TEST_F(AssetBundlesTest, ARowsPictureComesFromItsBundleOrCostsALineInTheLog) {
    std::filesystem::create_directories(folder() / "art/pictures");
    Texture(1, 1).savePng(folder() / "art/pictures/Tea.png");
    write("bundles/offers.json", R"({"files": ["art/pictures/"]})");
    buildBundles(content, folder() / "server", AssetBundleManager::GetPlatformName());
    // showPicture is given no manager, so the one behind Instance() is pointed at the server.
    AssetBundleManager::Instance()->SetSourceAssetBundleURL(fileUrl(files_) + "/");
    AssetBundleManager::Instance()->Initialize();
    pass(0.5);
    auto &card = root.addChild("Card").add<Image>(), &reused = root.addChild("Reused").add<Image>();

    showPicture(card, {"Tea", "offers"});
    showPicture(reused, {"Tea", "offers"});
    // Asked for while Tea is still on its way. When Tea arrives it must not replace this later
    // choice.
    showPicture(reused, {"🐈"});
    pass(0.5);
    EXPECT_NE(card.texture(), nullptr);
    EXPECT_EQ(reused.picture(), "🐈") << "what was asked for last";

    // One name has no bundle, and the other is missing from a bundle that is already here.
    // showPicture leaves the old picture standing, whereas showPictureOrNothing disables the
    // image.
    for (const NamedAsset& missing : {NamedAsset{"pictures/NewTea.png"}, NamedAsset{"Coffee", "offers"}}) {
        showPicture(reused, missing);
        showPictureOrNothing(card, missing);
        EXPECT_EQ(reused.picture(), "🐈");
        EXPECT_FALSE(card.isEnabled());
        // The line is expected in the log exactly when the game's log isn't silent.
        EXPECT_EQ(log::contains("Missing asset: " + missing.name), !GameLog::isSilent);
    }
    showPictureOrNothing(card, {"Tea", "offers"});
    EXPECT_TRUE(card.isEnabled()) << "at once, as the bundle is here";
}

TEST_F(AssetBundlesTest, APanelOpensWithArtFromABundle) {
    root.add<CoroutineRunner>();
    write("scenes/StoreScene.json", R"({"objects": [{"name": "Store", "PanelController": {}, "children": [
        {"name": "Art", "AssetBundleLoadRoot": {}, "children": [
            {"name": "Place", "AssetLoaderAsyncPrefab": {"_assetName": "Ward", "_bundleName": "rooms"}}]}]}]})");
    AssetBundleManager::Instance()->SetSourceAssetBundleURL(fileUrl(files_) + "/");
    AssetBundleManager::Instance()->Initialize();
    pass(0.5);
    const auto flow = SceneTransitionManager::Instance();
    flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::StoreScene));
    // Covers the scene, the bundle rooms and shared behind it; only with all of them there may the
    // transition count as finished.
    pass(2);
    EXPECT_TRUE(flow->IsAvailableForTransition());
    SceneObject* art = flow->GetLastSceneControllerOnScreen()->object().find("Art");
    EXPECT_TRUE(art->isActive());
    EXPECT_EQ(art->find("Place")->children().size(), 1u);
}

}  // namespace

#include "engine/assets/content.h"
#include "engine/audio/audio_source.h"
#include "engine/render/font_set.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "game/startup/launch.h"
#include "game/surgery/actions/operation_paint.h"
#include "game/surgery/look/poses.h"
#include "game/surgery/tissue/texture_draw.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include <algorithm>
#include <deque>
#include <filesystem>
#include <map>
#include <set>

using namespace engine;

namespace {

/// Finds what designers mistyped: unknown components, fields, methods, and references that lead nowhere. And what they
/// forgot: sounds that the player can't switch off.
TEST(Content, EverySceneAndTemplateCanBeBuilt) {
    const Content content(game::launchSettings({}).contentRoots);
    SceneFiles files;
    // All of it stays, so that meshes, sounds and the like are read once, as in the game.
    std::deque<Scene> built;
    Scene& templates = built.emplace_back("Templates");
    for (const std::string& name : content.list("templates"))
        EXPECT_NO_THROW(templates.adopt(files.buildTemplate(std::filesystem::path(name).stem().string(), templates)))
            << name;
    for (const std::string& name : content.list("scenes"))
        EXPECT_NO_THROW(files.buildScene(built.emplace_back(std::filesystem::path(name).stem().string()))) << name;

    for (const Scene& scene : built)
        for (const auto& object : scene.objects())
            for (const AudioSource* sound : object->componentsBelow<AudioSource>())
                EXPECT_TRUE(!sound->mixer.empty() || sound->volume == 0)
                    << sound->object().name << " in " << object->name << " feeds no mixer";
}

/// Whatever else a player's machine has lacks some of them, and shows a box instead.
TEST(Content, EveryCharacterIsInAFontThatIsInstalledWithTheGame) {
    constexpr int installedFonts = 3;
    const Content content(game::launchSettings({}).contentRoots);
    const FontSet fonts;
    for (const char* folder : {"texts", "templates", "scenes"})
        for (const std::string& name : content.list(folder)) {
            const std::string all = content.json(name).dump();
            for (const FontSet::Glyph& glyph : fonts.shape(all))
                EXPECT_TRUE(glyph.index != 0 && glyph.font < installedFonts)
                    << name << ": " << all.substr(glyph.textOffset, 20);
        }
}

/// What a designer has set in a component.
class Settings : public Fields {
public:
    explicit Settings(Component& component) { component.describe(*this); }
    template <class T>
    T* find(std::string_view name) {
        const auto member = members_.find(name);
        return member == members_.end() ? nullptr : static_cast<T*>(member->second);
    }

protected:
    void visit(std::string_view name, void* value, const FieldType&) override { members_.emplace(name, value); }

private:
    std::map<std::string, void*, std::less<>> members_;
};

/// The shape in which the skin is painted: steps before it may have cut it open, or sewn it up, and what takes poses
/// has taken the first one.
const Mesh& shapeOf(MeshRenderer& skin, const SceneObject& work) {
    const Mesh* shape = skin.sharedMesh().get();
    if (auto* poses = skin.object().component<game::Poses>())
        shape = Settings(*poses).find<std::vector<std::shared_ptr<Mesh>>>("shapes")->front().get();
    for (auto* action : work.componentsBelow<game::OperationActionBase>()) {
        Settings settings(*action);
        const auto* target = settings.find<Ref<MeshRenderer>>("targetMeshFilter");
        if (target && settings.find<Ref<MeshRenderer>>("myMeshFilter")->get() == &skin)
            shape = (*target)->sharedMesh().get();
    }
    return *shape;
}

/// How strongly each pixel gets painted by who touches a round area all over, as far as this part of its radius.
std::vector<float> paintAll(const game::OperationAreaHelper& area, float part, game::PaintedSkin& paint,
                            const MeshRenderer& skin, const Mesh& shape, int submesh) {
    std::vector<float> painted(paint.pixels.size());
    const glm::vec3 middle = skin.object().toLocalPoint(area.object().position());
    const std::vector<std::uint32_t>& corners = shape.triangles(submesh);
    // Close enough to each other that the brush leaves no gap
    const int stride = std::max(1, paint.brushWidth / 8);
    std::set<std::pair<int, int>> touched;
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const auto corner = [&](int number) { return shape.vertices()[corners[i + number]]; };
        const auto pixel = [&](int number) { return paint.toPixels(shape.uvs()[corners[i + number]]); };
        const float side = std::max(glm::distance(pixel(0), pixel(1)), glm::distance(pixel(0), pixel(2)));
        const int parts = 1 + static_cast<int>(side / static_cast<float>(stride));
        for (int x = 0; x < parts; ++x)
            for (int y = 0; x + y < parts; ++y) {
                const float first = static_cast<float>(x) / static_cast<float>(parts),
                            second = static_cast<float>(y) / static_cast<float>(parts);
                const auto within = [&](const auto& place) {
                    return place(0) + first * (place(1) - place(0)) + second * (place(2) - place(0));
                };
                if (glm::distance(within(corner), middle) > part * area.areaSize) continue;
                const glm::ivec2 place = within(pixel);
                if (!touched.emplace(place.x / stride, place.y / stride).second) continue;
                game::TextureDraw::drawTextureInPosWithBrushColors(*paint.texture, place.x, place.y, paint.pixels,
                                                                   paint.brushPixels, paint.lookPixels,
                                                                   paint.brushWidth, paint.texture->width(), painted);
            }
    }
    return painted;
}

/// Else nobody could finish an area after rubbing its neighbours, or without rubbing over the mark around it.
TEST(Content, EachAreaHasEnoughToPaintOfItsOwn) {
    const Content content(game::launchSettings({}).contentRoots);
    SceneFiles files;
    Scene works("Works");
    for (const std::string& name : content.list("templates/surgery/works"))
        works.adopt(files.buildTemplate(std::filesystem::path(name).stem().string(), works));
    for (const auto& work : works.objects())
        for (auto* step : work->componentsBelow<game::OperationPaint>()) {
            Settings settings(*step);
            MeshRenderer& skin = **settings.find<Ref<MeshRenderer>>("myMeshFilter");
            const int material = *settings.find<int>("materialNumber");
            const float threshold = *settings.find<float>("pixelPaintThreshold");
            const auto& areas = *settings.find<std::vector<game::PaintDefinition>>("paintDefinitions");
            game::PaintedSkin paint(skin, material, *settings.find<std::shared_ptr<Texture>>("brush"),
                                    *settings.find<std::shared_ptr<Texture>>("paintTexture2d"));
            // Careful fingers stay clear of the mark's line.
            constexpr float clearOfMark = 0.75f;
            std::vector<std::vector<float>> painted, paintedWithinMark;
            for (const auto& area : areas) {
                const Mesh& shape = shapeOf(skin, *work);
                painted.push_back(paintAll(*area.paintArea, 1, paint, skin, shape, material));
                paintedWithinMark.push_back(paintAll(*area.paintArea, clearOfMark, paint, skin, shape, material));
            }
            std::vector<int> own(areas.size());
            for (std::size_t pixel = 0; pixel < paint.pixels.size(); ++pixel) {
                const auto covers = [&](const auto& area) { return area[pixel] >= threshold; };
                const auto first = std::ranges::find_if(paintedWithinMark, covers);
                if (first != paintedWithinMark.end() && std::ranges::count_if(painted, covers) == 1)
                    ++own[static_cast<std::size_t>(first - paintedWithinMark.begin())];
            }
            for (std::size_t i = 0; i < areas.size(); ++i)
                EXPECT_GE(own[i], areas[i].pixelsCompletedToFinish)
                    << work->name << ", " << step->object().name << ", area " << i + 1;
        }
}

}  // namespace

// The pictures of superstars that tables name. They are drawn when somebody asks for them.
#include "engine/assets/Content.h"
#include "engine/core/Post.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "superstars/figures/FighterDrawing.h"
#include "superstars/figures/FighterLook.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

#include <map>
#include <mutex>

// Pictures are mostly made on other threads, which must not read tables: these looks were noted on the main one.
static std::mutex s_mutex;
static std::map<std::string, FighterLook, std::less<>> s_looks; // by portrait, icon and poster
static bool s_areNoted = false; // of all superstars: whoever has no look then, like a player, gets one from his name
static const OnReload s_reset([] {
    const std::scoped_lock lock(s_mutex);
    s_looks.clear();
    s_areNoted = false;
});

static void NoteLooks()
{
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        for (const Ptr<SkinVisualData>& visual : group->SkinVisuals()) {
            const FighterLook look = FighterLook::Of(*group, visual->ID);
            const std::string icon = visual->SkinIcon();
            s_looks.emplace(visual->PortraitTexture(), look);
            s_looks.emplace(icon.substr(icon.rfind('/') + 1), look);
        }
    }
    for (const Ptr<PosterData>& poster : PosterDataManager::Instance().GetPosterData()) {
        const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (!recruit || !recruit->SSGroup()) continue;
        const std::string picture = poster->PosterTexture();
        s_looks.emplace(
            picture.substr(picture.rfind('/') + 1), FighterLook::Of(*recruit->SSGroup(), recruit->SSGroup()->DefaultSkinVisualID()));
        s_areNoted = true; // the tables are there
    }
}

// False on another thread while looks are not noted yet: the loader then asks again on the main one.
static bool FindLook(std::string_view name, FighterLook& look)
{
    const std::scoped_lock lock(s_mutex);
    auto known = s_looks.find(name);
    if (known == s_looks.end() && !s_areNoted) {
        if (!IsMainThread()) return false;
        NoteLooks();
        known = s_looks.find(name);
    }
    look = known == s_looks.end() ? FighterLook::OfPlayer(name) : known->second;
    return true;
}

static bool DrawPortrait(std::string_view path, std::string_view extension, std::string* bytes)
{
    static constexpr struct {
        std::string_view folder;
        int pixels;
        FighterDrawing::Ground ground;
        bool showsClothes = false;
    } kKinds[] = {{"UI/WrestlersPortrait/", 200, FighterDrawing::Ground::ClassColor},
        {"UI/WrestlersPortraitBig/", 320, FighterDrawing::Ground::None}, {"UI/SkinIcons/", 240, FighterDrawing::Ground::ClassColor, true},
        {"UI/Posters/", 320, FighterDrawing::Ground::ClassColor}};
    if (extension != ".svg" || path.find("/TP_") != path.npos) return false; // those carry points instead of a superstar
    for (const auto& kind : kKinds) {
        if (!path.starts_with(kind.folder)) continue;
        std::string_view name = path.substr(kind.folder.size());
        for (std::string_view quality : {"low_", "mhirez_"})
            if (name.starts_with(quality)) name.remove_prefix(quality.size());
        FighterLook look;
        if (!FindLook(name, look)) return false;
        if (bytes) *bytes = FighterDrawing::Portrait(look, kind.pixels, kind.ground, kind.showsClothes);
        return true;
    }
    return false;
}
static const bool s_known = Content::AddSource(DrawPortrait);

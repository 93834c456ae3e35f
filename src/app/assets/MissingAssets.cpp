#include "app/assets/MissingAssets.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <set>
#include <string>

bool MissingAssets::IsOptional(std::string_view path)
{
    static constexpr std::string_view kBeginnings[] = {
        "UI/GemShadows/", "UI/Tours/", "UI/Tips/r42/", "UI/Badges/", "UI/PVPOTA/FrontEnd_Fight_Panel_", // the place stays empty
        "Lights/",                              // looked for in a second folder, too
        "VFX/PowerUp/", "Idles/", "TagIntros/", // some have one of their own
        "Prefabs/RosterAnimHolder",             // comes with a bundle
    };
    return std::ranges::any_of(kBeginnings, [&](std::string_view beginning) { return path.starts_with(beginning); });
}

void MissingAssets::Note(std::string_view path)
{
    static std::set<std::string, std::less<>> known;
    if (path.empty() || path.ends_with('/') || IsOptional(path) || !known.emplace(path).second) return;
    LogWarning(std::string(path) + " is asked for, and doesn't ship");
}

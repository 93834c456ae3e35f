#include "superstars/figures/FighterLook.h"

#include "engine/assets/Content.h"
#include "engine/core/Enum.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

// The class as its colour.
static std::string ColorOf(std::string_view wrestlerGroup)
{
    static constexpr std::string_view kClasses[][2] = {
        {"Strik", "Black"}, {"Power", "Red"}, {"Acro", "Blue"}, {"Tech", "Green"}, {"Show", "Yellow"}, {"Trick", "Purple"}};
    for (const auto& [name, color] : kClasses)
        if (wrestlerGroup.starts_with(name)) return std::string(color);
    return "Black";
}

// Skins that are bought differ from the usual clothes in their colour, and from each other.
static std::string GearOf(const SSGroupData& group, std::string_view skinVisualID)
{
    static constexpr const char* kGears[] = {"#1E9AA8", "#E0568A", "#6D7F2E", "#B5622A", "#4458C9", "#7D4BA0"};
    uint32_t hash = 2166136261u;
    for (char c : group.ID) hash = (hash ^ uint8_t(c)) * 16777619u;
    const int place = group.SkinVisuals().FindIndex([&](const Ptr<SkinVisualData>& visual) { return visual->ID == skinVisualID; });
    return kGears[(hash + uint32_t(std::max(place, 0))) % std::size(kGears)];
}

FighterLook FighterLook::Of(const SSGroupData& group, std::string_view skinVisualID)
{
    FighterLook look{.id = std::string(group.ID), .color = ColorOf(group.WrestlerGroup())};
    look.isFemale = group.Gender() == GenderType::Female;
    look.size = Content::Exists(look.CostumePath(), ".svg") ? 3 : int(group.BodyGroup());
    if (!skinVisualID.empty() && skinVisualID != group.DefaultSkinVisualID()) look.gear = GearOf(group, skinVisualID);
    return look;
}

FighterLook FighterLook::Of(const WrestlerItem& wrestler)
{
    const Ptr<SSGroupData>& group = wrestler.Form->SSGroup();
    if (!group) return {.id = std::string(wrestler.Form->ID)};
    FighterLook look = Of(*group, wrestler.EquipedSkinVisual ? wrestler.EquipedSkinVisual->ID : std::string_view());
    look.tier = NameOf(wrestler.Form->Tier());
    return look;
}

// The first look that matches: of all looks, the usual one of each superstar comes before its skins.
FighterLook FighterLook::OfModel(std::string_view name)
{
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase())
        for (const Ptr<SkinVisualData>& visual : group->SkinVisuals())
            if (visual->Template() == name) return Of(*group, visual->ID);
    return {.id = std::string(name), .isFemale = false};
}

FighterLook FighterLook::OfPlayer(std::string_view id)
{
    int sum = 0;
    for (const char letter : id) sum += uint8_t(letter);
    return {.id = std::string(id), .isFemale = sum % 2 == 0};
}

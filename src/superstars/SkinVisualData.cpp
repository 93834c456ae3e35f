#include "superstars/SkinVisualData.h"
#include "data/FlatTable.h"
#include "data/tables/SkinVisual_generated.h"
#include "data/tables/Skins_generated.h"
#include "engine/core/NotBuilt.h"

FLAT_TABLE(20, SkinVisualDataManager, "db_SkinVisual.bin", SkinVisualFlatBuffer, A0)
FLAT_TABLE(21, SkinDataManager, "db_Skins.bin", SkinsFlatBuffer, SkinID)

std::string_view SkinVisualData::Template() const { return View(raw->A4()); }
std::string_view SkinVisualData::EntranceTemplate() const { return View(raw->A3()); }
std::string_view SkinVisualData::PortraitTexture() const { return View(raw->A6()); }
std::string SkinVisualData::PortraitTextureBig() const { return "UI/WrestlersPortraitBig/" + std::string(View(raw->A7())); }
std::string SkinVisualData::SkinIcon() const
{
    std::string_view icon = View(raw->A10());
    return (icon.starts_with("SkinIcon") ? "UI/SkinIcons/" : "UI/WrestlersPortraitBig/") + std::string(icon);
}
std::string_view SkinVisualData::IntroWrestlerAnimator() const { return View(raw->B1()); }
std::string_view SkinVisualData::IntroProp() const { return View(raw->B0()); }
std::string_view SkinVisualData::IntroLights() const { return View(raw->B3()); }
std::string_view SkinVisualData::IntroFX() const { return View(raw->B2()); }

std::string_view SkinData::SSGroupID() const { return View(raw->SSGroupID()); }
std::string_view SkinData::SkinVisualID() const { return View(raw->SkinVisualsID()); }
Ptr<SkinData> SkinDataManager::Find(const SkinVisualData& visual)
{
    return DataManager::Find([&](const SkinData& skin) { return skin.SkinVisualID() == visual.ID; });
}

/*
 * Describes how a skin or a group's own look appears: its templates, pictures, name, rarity and
 * intro. GetSkinData and GetSSGroupData lead back from the look to its skin and group, and the
 * bundle names need that group. The load routines put the model and the textures into holders of
 * this look, apart from those that the group holds.
 */
#include "superstars/rows/SkinVisualData.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/SkinVisual_generated.h"
#include "engine/core/Any.h"
#include "engine/core/Numbers.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SSGroupData.h"

FLAT_TABLE(20, SkinVisualDataManager, "db_SkinVisual.bin", SkinVisualFlatBuffer, A0)

std::string_view SkinVisualData::Template() const { return View(raw->A4()); }
std::string_view SkinVisualData::EntranceTemplate() const { return View(raw->A3()); }
std::string_view SkinVisualData::SkinVariant() const
{
    std::string_view variant = View(raw->A5());
    // An empty column means the base variant, so callers don't get an empty name.
    return variant.empty() ? kBaseVariant : variant;
}
std::string_view SkinVisualData::PortraitTexture() const { return View(raw->A6()); }
std::string SkinVisualData::PortraitTextureBig() const { return GetPortraitBigTextureResourceName(View(raw->A7())); }
std::string SkinVisualData::SkinIcon() const { return GetSkinIconTextureResourceName(View(raw->A10())); }
std::string SkinVisualData::GetPortraitBigTextureResourceName(std::string_view name)
{
    // Puts the folder before the name without checking it; an empty name gives the folder alone.
    return "UI/WrestlersPortraitBig/" + std::string(name);
}
std::string SkinVisualData::GetSkinIconTextureResourceName(std::string_view name)
{
    // The prefix decides the folder: "SkinIcon_A" becomes "UI/SkinIcons/SkinIcon_A", while any
    // other name is taken for a big portrait.
    return name.starts_with("SkinIcon") ? "UI/SkinIcons/" + std::string(name) : GetPortraitBigTextureResourceName(name);
}
std::string SkinVisualData::SkinName() const { return ZQXLocalization::Get(SkinNameUnlocalized()); }
std::string_view SkinVisualData::SkinNameUnlocalized() const { return View(raw->A8()); }
SkinRarity SkinVisualData::Rarity() const
{
    int rarity = 0;
    // The rarity is stored as text. A number that is no member of SkinRarity gives Common.
    TryParseNumber(View(raw->A9()), rarity);
    return IsDefined(SkinRarity(rarity)) ? SkinRarity(rarity) : SkinRarity::Common;
}
std::string_view SkinVisualData::IntroWrestlerAnimator() const { return View(raw->B1()); }
std::string_view SkinVisualData::IntroProp() const { return View(raw->B0()); }
std::string_view SkinVisualData::IntroLights() const { return View(raw->B3()); }
std::string_view SkinVisualData::IntroFX() const { return View(raw->B2()); }

// Null for a look that no skin uses, such as a group's own look that isn't sold as one.
Ptr<SkinData> SkinVisualData::GetSkinData() const { return SkinDataManager::Instance().Find(*this); }
std::string SkinVisualData::GetSkinDataID() const
{
    Ptr<SkinData> skin = GetSkinData();
    return skin ? std::string(skin->ID) : std::string();
}
Ptr<SSGroupData> SkinVisualData::GetSSGroupData() const
{
    SSGroupDataManager& groups = SSGroupDataManager::Instance();
    // A group's own look need not have a skin, so the groups are searched first, and the way
    // through the skin is only the second one. This goes through the groups at each call.
    if (Ptr<SSGroupData> group = groups.Find([&](const SSGroupData& one) { return one.DefaultSkinVisualID() == ID; })) return group;
    Ptr<SkinData> skin = GetSkinData();
    // Looks for exactly the id that the skin names, without translating it, and may return null.
    return skin ? groups.GetData(skin->SSGroupID(), true) : nullptr;
}

std::string SkinVisualData::GetCharacterAssetBundleName() const
{
    // A look that belongs to no group still gets a name, made with an empty group.
    Ptr<SSGroupData> group = GetSSGroupData();
    return LKAssetBundleDownloader::GetCharacterAssetBundleName(
        group ? group->WrestlerGroup() : std::string_view(), Template(), ZQXLODManager::IsLowEndDevice());
}
std::string SkinVisualData::GetSSVariantAssetBundleName() const
{
    Ptr<SSGroupData> group = GetSSGroupData();
    // Differs from the model's name by the variant, so each variant can have textures of its own.
    return LKAssetBundleDownloader::GetSSVariantAssetBundleName(
        group ? group->WrestlerGroup() : std::string_view(), Template(), ZQXLODManager::IsLowEndDevice(), SkinVariant());
}
Routine SkinVisualData::LoadCharacterAssetBundleRoutine(const Ptr<SkinVisualData>& visual, HeldBundle::Done done, Any parameter)
{
    // The look goes along with the address of its holder, which is good only while the look lives.
    return HeldBundle::Load(
        {visual, &visual->m_character}, visual->GetCharacterAssetBundleName(), true, std::move(done), std::move(parameter));
}
Routine SkinVisualData::LoadSSTextureAssetBundleRoutine(const Ptr<SkinVisualData>& visual, HeldBundle::Done done, Any parameter)
{
    return HeldBundle::Load(
        {visual, &visual->m_textures}, visual->GetSSVariantAssetBundleName(), false, std::move(done), std::move(parameter));
}
void SkinVisualData::UnloadCharacterAssetBundle()
{
    // The textures go with the model; to drop them alone, call UnloadSSTextureAssetBundle. Bundles
    // held by the group stay.
    m_character.Unload();
    UnloadSSTextureAssetBundle();
}

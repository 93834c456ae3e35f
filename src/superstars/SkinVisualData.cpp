#include "superstars/SkinVisualData.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/SkinBoosts_generated.h"
#include "data/tables/Skins_generated.h"
#include "data/tables/SkinVisual_generated.h"
#include "engine/core/Any.h"
#include "engine/core/Numbers.h"
#include "items/CurrencyData.h"
#include "superstars/SSGroupData.h"

FLAT_TABLE(20, SkinVisualDataManager, "db_SkinVisual.bin", SkinVisualFlatBuffer, A0)
FLAT_TABLE(21, SkinDataManager, "db_Skins.bin", SkinsFlatBuffer, SkinID)
FLAT_TABLE(0, SkinBoostsDataManager, "db_SkinBoosts.bin", SkinBoostsFlatBuffer, Id)

// --- Looks

std::string_view SkinVisualData::Template() const { return View(raw->A4()); }
std::string_view SkinVisualData::EntranceTemplate() const { return View(raw->A3()); }
std::string_view SkinVisualData::SkinVariant() const
{
    std::string_view variant = View(raw->A5());
    return variant.empty() ? kBaseVariant : variant;
}
std::string_view SkinVisualData::PortraitTexture() const { return View(raw->A6()); }
std::string SkinVisualData::PortraitTextureBig() const { return GetPortraitBigTextureResourceName(View(raw->A7())); }
std::string SkinVisualData::SkinIcon() const { return GetSkinIconTextureResourceName(View(raw->A10())); }
std::string SkinVisualData::GetPortraitBigTextureResourceName(std::string_view name)
{
    return "UI/WrestlersPortraitBig/" + std::string(name);
}
std::string SkinVisualData::GetSkinIconTextureResourceName(std::string_view name)
{
    return name.starts_with("SkinIcon") ? "UI/SkinIcons/" + std::string(name) : GetPortraitBigTextureResourceName(name);
}
std::string SkinVisualData::SkinName() const { return ZQXLocalization::Get(SkinNameUnlocalized()); }
std::string_view SkinVisualData::SkinNameUnlocalized() const { return View(raw->A8()); }
SkinRarity SkinVisualData::Rarity() const
{
    int rarity = 0;
    TryParseNumber(View(raw->A9()), rarity);
    return IsDefined(SkinRarity(rarity)) ? SkinRarity(rarity) : SkinRarity::Common;
}
std::string_view SkinVisualData::IntroWrestlerAnimator() const { return View(raw->B1()); }
std::string_view SkinVisualData::IntroProp() const { return View(raw->B0()); }
std::string_view SkinVisualData::IntroLights() const { return View(raw->B3()); }
std::string_view SkinVisualData::IntroFX() const { return View(raw->B2()); }

Ptr<SkinData> SkinVisualData::GetSkinData() const { return SkinDataManager::Instance().Find(*this); }
std::string SkinVisualData::GetSkinDataID() const
{
    Ptr<SkinData> skin = GetSkinData();
    return skin ? std::string(skin->ID) : std::string();
}
Ptr<SSGroupData> SkinVisualData::GetSSGroupData() const
{
    SSGroupDataManager& groups = SSGroupDataManager::Instance();
    if (Ptr<SSGroupData> group = groups.Find([&](const SSGroupData& one) { return one.DefaultSkinVisualID() == ID; })) return group;
    Ptr<SkinData> skin = GetSkinData();
    return skin ? groups.GetData(skin->SSGroupID(), true) : nullptr;
}

std::string SkinVisualData::GetCharacterAssetBundleName() const
{
    Ptr<SSGroupData> group = GetSSGroupData();
    return LKAssetBundleDownloader::GetCharacterAssetBundleName(
        group ? group->WrestlerGroup() : std::string_view(), Template(), ZQXLODManager::IsLowEndDevice());
}
std::string SkinVisualData::GetSSVariantAssetBundleName() const
{
    Ptr<SSGroupData> group = GetSSGroupData();
    return LKAssetBundleDownloader::GetSSVariantAssetBundleName(
        group ? group->WrestlerGroup() : std::string_view(), Template(), ZQXLODManager::IsLowEndDevice(), SkinVariant());
}
Routine SkinVisualData::LoadCharacterAssetBundleRoutine(const Ptr<SkinVisualData>& visual, HeldBundle::Done done, Any parameter)
{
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
    m_character.Unload();
    UnloadSSTextureAssetBundle();
}

// --- Skins

std::string_view SkinData::SSGroupID() const { return View(raw->SSGroupID()); }
int SkinData::DisplayOrder() const { return raw->DisplayOrder(); }
std::string_view SkinData::SkinVisualID() const { return View(raw->SkinVisualsID()); }
Ptr<SkinVisualData> SkinData::SkinVisual() const { return SkinVisualDataManager::Instance().GetData(SkinVisualID()); }

// "HardCurrency:250"; one of it without an amount.
static Ptr<CurrencyData> ReadCurrency(const flatbuffers::String* price)
{
    std::string_view text = View(price);
    return CurrencyDataManager::Instance().GetData(text.substr(0, text.find(':')));
}
static int ReadAmount(const flatbuffers::String* price)
{
    std::string_view text = View(price);
    size_t colon = text.find(':');
    if (colon == text.npos) return !text.empty();
    std::string_view digits = text.substr(colon + 1);
    int amount = 0;
    TryParseNumber(digits.substr(0, digits.find(':')), amount);
    return amount;
}
Ptr<CurrencyData> SkinData::Currency() const { return ReadCurrency(raw->Cost()); }
int SkinData::Cost() const { return ReadAmount(raw->Cost()); }
Ptr<CurrencyData> SkinData::DuplicateRewardCurrency() const { return ReadCurrency(raw->DuplicateConversionCurrency()); }
int SkinData::DuplicateRewardValue() const { return ReadAmount(raw->DuplicateConversionCurrency()); }

void SkinDataManager::Clear()
{
    DataManager::Clear();
    m_byVisual.clear();
}
void SkinDataManager::PostLoad()
{
    for (const Ptr<SkinData>& skin : GetDatabase())
        if (!m_byVisual.Contains(skin->SkinVisualID())) m_byVisual.Set(skin->SkinVisualID(), skin);
}
Ptr<SkinData> SkinDataManager::Find(const SkinVisualData& visual) { return m_byVisual.Get(visual.ID); }
List<Ptr<SkinData>> SkinDataManager::FindAll(std::string_view groupID)
{
    List<Ptr<SkinData>> skins;
    for (const Ptr<SkinData>& skin : GetDatabase())
        if (skin->SSGroupID() == groupID) skins.Add(skin);
    return skins;
}
std::string SkinDataManager::GetSkinBoostGroupID(std::string_view groupID)
{
    if (!DataManager::Find([&](const SkinData& skin) { return skin.SSGroupID() == groupID; })) return {};
    Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(groupID);
    return group ? std::string(group->SkinBoostGroupID()) : std::string();
}
bool SkinDataManager::SortByDisplayOrder(const Ptr<SkinVisualData>& a, const Ptr<SkinVisualData>& b)
{
    auto order = [](const Ptr<SkinVisualData>& visual) {
        Ptr<SkinData> skin = visual->GetSkinData();
        return skin ? skin->DisplayOrder() : -1;
    };
    return order(a) < order(b);
}

// --- Boosts

std::string_view SkinBoostsData::SkinBoostGroupID() const { return View(raw->SkinBoostGroupID()); }
int SkinBoostsData::SkinCount() const { return raw->SkinCount(); }
std::string_view SkinBoostsData::BoostID() const { return View(raw->BoostID()); }
List<Ptr<SkinBoostsData>> SkinBoostsDataManager::GetBoostsOfGivenBoostGroupID(std::string_view id)
{
    List<Ptr<SkinBoostsData>> boosts;
    for (const Ptr<SkinBoostsData>& row : GetDatabase())
        if (row->SkinBoostGroupID() == id) boosts.Add(row);
    return boosts;
}

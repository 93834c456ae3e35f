/*
 * Answers what the rows of one superstar share: texts, looks, shards, tier class, places in the
 * entourage and asset bundles. Plain getters read the packed row at each call, while the looks and
 * the entourage are put together from other tables at first use and then kept, so those tables
 * must be loaded by then. Properties of the own look go through DefaultSkinData, and bundle names
 * through GetSkinVisualData, which falls back to that same look. The load routines fill the
 * group's bundle holders and the unload methods empty them.
 */
#include "superstars/rows/SSGroupData.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "data/tables/SSGroup_generated.h"
#include "engine/core/Any.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/EntourageSlotData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/VictoryAnimData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerTierData.h"

FLAT_TABLE(24, SSGroupDataManager, "db_SSGroup.bin", SSGroupFlatBuffer, ID)

std::string SSGroupData::Name() const { return ZQXLocalization::Get(View(raw->A0())); }
// Name and title are stored as text keys and looked up at each call, so nothing of them is kept
// here.
std::string SSGroupData::Title() const { return ZQXLocalization::Get(View(raw->A1())); }
std::string_view SSGroupData::WrestlerGroup() const { return View(raw->B1()); }
// Stored as the name of a member, with Small as the fallback.
BodyGroup SSGroupData::BodyGroup() const { return Parse(View(raw->B0()), BodyGroup::Small); }
float SSGroupData::SizeScale() const { return raw->B4(); }
std::string_view SSGroupData::Bio() const { return View(raw->B5()); }
std::string_view SSGroupData::IntroP1Trigger() const { return View(raw->B2()); }
// The text of their keys is a key again.
std::string SSGroupData::dialogueIntro() const { return ZQXLocalization::Get(ZQXLocalization::Get(View(raw->C9()))); }
std::string SSGroupData::dialogueVictory() const { return ZQXLocalization::Get(ZQXLocalization::Get(View(raw->D0()))); }
bool SSGroupData::isVictoryAnimUsingProp() const
{
    // A group without a row for its victory counts as one without a prop.
    Ptr<VictoryAnimData> row = VictoryAnimDataManager::Instance().GetVictoryAnimBySSGroupID(ID);
    return row && row->Using_Props;
}
std::string_view SSGroupData::RosterBG() const { return View(raw->C8()); }
SSGroupData::PortraitState SSGroupData::InventoryPortraitState() const { return Parse(View(raw->C4()), PortraitState::Grey); }
int SSGroupData::CollectionID() const { return raw->C5(); }
std::string_view SSGroupData::SuperstarStyle() const { return View(raw->C6()); }
bool SSGroupData::CanBeTrainer() const { return raw->C7(); }
// Unlike the body group and the portrait state, this is stored as a number and cast, not parsed
// from a name.
GenderType SSGroupData::Gender() const { return GenderType(raw->Gt()); }
int SSGroupData::GetIntValue(std::string_view text) { return WrestlerData::GetIntValue(text, 0); }

// ---- Looks

std::string_view SSGroupData::DefaultSkinVisualID() const { return View(raw->D1()); }
std::string_view SSGroupData::SkinBoostGroupID() const { return View(raw->D2()); }
const List<Ptr<SkinVisualData>>& SSGroupData::SkinVisuals() const
{
    // The optional tells "not built yet" from "built and empty", so a group without looks isn't
    // searched for again. The list isn't rebuilt later, even if the skin tables change.
    if (m_skinVisuals) return *m_skinVisuals;
    m_skinVisuals.emplace();
    if (Ptr<SkinVisualData> own = SkinVisualDataManager::Instance().GetData(DefaultSkinVisualID())) m_skinVisuals->Add(own);
    // A skin whose visual isn't found is left out, so places in this list need not match those in
    // FindAll.
    for (const Ptr<SkinData>& skin : SkinDataManager::Instance().FindAll(ID))
        if (Ptr<SkinVisualData> visual = skin->SkinVisual()) m_skinVisuals->Add(visual);
    return *m_skinVisuals;
}
Ptr<SkinVisualData> SSGroupData::DefaultSkinData() const { return SkinVisualDataManager::Instance().GetData(DefaultSkinVisualID()); }
Ptr<SkinVisualData> SSGroupData::GetSkinVisualData(std::string_view visualID) const
{
    // Only this group's looks are searched. The id of another group's look therefore ends at the
    // own look too, and the result is null only when that one is missing as well.
    Ptr<SkinVisualData> visual = SkinVisuals().Find([&](const Ptr<SkinVisualData>& one) { return one->ID == visualID; });
    return visual ? visual : DefaultSkinData();
}

// Calls one getter on the group's own look. Some of those getters return a view and others a
// string; both are copied into a string, so callers get the same type either way and an empty one
// without a look.
template <class Text>
static std::string OfOwnLook(const SSGroupData& group, Text (SkinVisualData::*property)() const)
{
    const Ptr<SkinVisualData> look = group.DefaultSkinData();
    return look ? std::string((*look.*property)()) : std::string();
}
std::string SSGroupData::Template() const { return OfOwnLook(*this, &SkinVisualData::Template); }
std::string SSGroupData::EntranceTemplate() const { return OfOwnLook(*this, &SkinVisualData::EntranceTemplate); }
std::string SSGroupData::PortraitTexture() const { return OfOwnLook(*this, &SkinVisualData::PortraitTexture); }
std::string SSGroupData::PortraitTextureBig() const { return OfOwnLook(*this, &SkinVisualData::PortraitTextureBig); }
std::string SSGroupData::IntroWrestlerAnimator() const { return OfOwnLook(*this, &SkinVisualData::IntroWrestlerAnimator); }
std::string SSGroupData::IntroFX() const { return OfOwnLook(*this, &SkinVisualData::IntroFX); }
std::string SSGroupData::IntroLights() const { return OfOwnLook(*this, &SkinVisualData::IntroLights); }
std::string SSGroupData::GetPortraitBigTextureResourceName(std::string_view name)
{
    // The path is put together in SkinVisualData alone, so that groups and looks agree on it.
    return SkinVisualData::GetPortraitBigTextureResourceName(name);
}

// ---- Shards and tier class

std::string_view SSGroupData::ShardID() const { return View(raw->D4()); }
int SSGroupData::ShardTargetRarity() const { return raw->D3(); }
std::string SSGroupData::GetWrestlerIDWithTargetShardRarity() const
{
    int rarity;
    WrestlerTier tier;
    // The target is one number for the rung. It has to be split into stars and tier, since the
    // search below takes them apart.
    WrestlerDataManager::TierRarityFromInt(ShardTargetRarity(), rarity, tier);
    return GetWrestlerIDWithSSGroupTierRarity(ID, rarity, tier);
}
std::string SSGroupData::GetWrestlerIDWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier)
{
    // No such rung gives an empty id, not an error, so callers have to check for it.
    Ptr<WrestlerData> row = WrestlerDataManager::Instance().FindRung(groupID, rarity, tier);
    return row ? std::string(row->ID) : std::string();
}
Ptr<WrestlerData> SSGroupData::GetWrestlerDataWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier)
{
    // Goes through the rows itself instead of using FindRung, because it must also compare the id
    // with the tutorial's list. A tutorial row with the same group, stars and tier is skipped and
    // the search goes on to the next match.
    return WrestlerDataManager::Instance().Find([&](const WrestlerData& row) {
        return row.GroupID() == groupID && row.Rarity() == rarity && row.Tier() == tier &&
               std::ranges::count(GameConstants::TUTORIAL_SUPERSTAR_IDS, row.ID) == 0;
    });
}

std::string_view SSGroupData::TierID() const
{
    // The tier table is thus asked for "NoTier" and not for an empty id. Whether that finds a row
    // is up to the table, so GetTier can still return null.
    std::string_view id = View(raw->B6());
    return id.empty() ? DefaultTierStr : id;
}
Ptr<WrestlerTierData> SSGroupData::GetTier() const { return WrestlerTierDataManager::Instance().GetData(TierID()); }
std::string SSGroupData::GetTierClassName() const
{
    Ptr<WrestlerTierData> tier = GetTier();
    return tier ? ZQXLocalization::Get(tier->Name()) : std::string();
}
// Reads one number of a tier class through a pointer to its getter. The -1 for a missing class
// keeps it apart from a class whose number is 0.
static int OfTier(const Ptr<WrestlerTierData>& tier, int (WrestlerTierData::*number)() const) { return tier ? (*tier.*number)() : -1; }
int SSGroupData::GetTierClassPriority() const { return OfTier(GetTier(), &WrestlerTierData::Priority); }
int SSGroupData::GetTierConversionRate() const { return OfTier(GetTier(), &WrestlerTierData::ConversionRate); }
int SSGroupData::GetTierRateLevelPoster() const { return OfTier(GetTier(), &WrestlerTierData::RateLevelPoster); }

// ---- Places in the entourage

const List<SSGroupData::Entourage>& SSGroupData::Entourages() const
{
    // Here an empty list means "not built yet". If the slot set isn't found the list stays empty,
    // and the next call tries again.
    if (!m_entourages.empty()) return m_entourages;
    const MiscParams& params = MiscParams::Instance();
    // Whatever isn't Male takes the set for females.
    Ptr<EntourageSlotSetData> set = EntourageSlotSetDataManager::Instance().GetData(
        Gender() == GenderType::Male ? params.EntourageSlotSetIDForMale : params.EntourageSlotSetIDForFemale);
    if (!set) return m_entourages;
    for (const std::string& id : set->entourageSlots) {
        // Unknown slots are added too, since callers work with indexes into this list and leaving
        // one out would shift those behind it. Its star count is one above the maximum: if that
        // were 6, it would ask for 7. Tier and kind keep the defaults of Entourage, Bronze and
        // Trainer.
        Ptr<EntourageSlotData> slot = EntourageSlotDataManager::Instance().GetData(id);
        // One that the table doesn't know keeps its place and never opens.
        m_entourages.Add(
            slot ? Entourage{id, slot->UnlockStar, slot->UnlockTier, slot->EntourageType} : Entourage{id, params.WrestlerRarityMax + 1});
    }
    return m_entourages;
}
int SSGroupData::GetTrainerSlotIndex(EntourageKind kind, int otherwise) const
{
    // An unknown slot has the kind Trainer by default, so the kind alone would match it. Asking
    // the table for its id as well passes over such places. The result is an index into
    // Entourages, or the caller's value when nothing fits.
    int slot = Entourages().FindIndex(
        [&](const Entourage& place) { return place.EntourageType == kind && EntourageSlotDataManager::Instance().ContainsKey(place.ID); });
    return slot < 0 ? otherwise : slot;
}

// ---- Bundles

std::string SSGroupData::GetCharacterAssetBundleName(std::string_view visualID) const
{
    // Without a look the template is empty. The variant doesn't go into this name, so looks that
    // differ only in their variant share one model bundle.
    Ptr<SkinVisualData> visual = GetSkinVisualData(visualID);
    return LKAssetBundleDownloader::GetCharacterAssetBundleName(
        WrestlerGroup(), visual ? visual->Template() : std::string_view(), ZQXLODManager::IsLowEndDevice());
}
std::string SSGroupData::GetSSVariantAssetBundleName(std::string_view visualID) const
{
    // Here the variant does count, as the textures are what sets variants apart. Without a look
    // the base variant is asked for.
    Ptr<SkinVisualData> visual = GetSkinVisualData(visualID);
    return LKAssetBundleDownloader::GetSSVariantAssetBundleName(WrestlerGroup(), visual ? visual->Template() : std::string_view(),
        ZQXLODManager::IsLowEndDevice(), visual ? visual->SkinVariant() : SkinVisualData::kBaseVariant);
}
std::string SSGroupData::GetRosterAssetBundleName(std::string_view visualID) const
{
    // The name depends on the look's animator alone, not on the group or the device.
    Ptr<SkinVisualData> visual = GetSkinVisualData(visualID);
    return LKAssetBundleDownloader::GetRosterAssetBundleName(visual ? visual->IntroWrestlerAnimator() : std::string_view());
}
Routine SSGroupData::LoadCharacterAssetBundleRoutine(
    const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID)
{
    // The name is worked out now, before the routine runs, so visualID need not outlive this call.
    // The group goes along with the address of its holder, which is good only while the group
    // lives.
    return HeldBundle::Load(
        {group, &group->m_character}, group->GetCharacterAssetBundleName(visualID), true, std::move(done), std::move(parameter));
}
Routine SSGroupData::LoadSSTextureAssetBundleRoutine(
    const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID)
{
    // Goes to a holder of its own, so the textures can be dropped and loaded again while the model
    // stays.
    return HeldBundle::Load(
        {group, &group->m_textures}, group->GetSSVariantAssetBundleName(visualID), false, std::move(done), std::move(parameter));
}
Routine SSGroupData::LoadRosterAssetBundleRoutine(
    const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID)
{
    return HeldBundle::Load(
        {group, &group->m_roster}, group->GetRosterAssetBundleName(visualID), true, std::move(done), std::move(parameter));
}
Ptr<Bundle> SSGroupData::LoadCharacterAssetBundle(const Ptr<SSGroupData>& group)
{
    // A bundle that is already held is returned whichever look it was loaded for. Otherwise the
    // routine is run to its end on the spot, with an empty id for the own look and no callback;
    // the result is then read from the holder and may be null.
    if (!group->characterAssetBundle()) RunToEnd(LoadCharacterAssetBundleRoutine(group, nullptr, {}, {}));
    return group->characterAssetBundle();
}
void SSGroupData::UnloadCharacterAssetBundle()
{
    // The roster bundle isn't touched; it has its own unload method.
    m_character.Unload();
    UnloadSSTextureAssetBundle();
}
void SSGroupDataManager::UnloadAllCharacterAssetBundles()
{
    // Without asset bundles there is nothing to go through the groups for.
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<SSGroupData>& group : GetDatabase()) group->UnloadCharacterAssetBundle();
}

// ---- As a contest superstar

std::string SSGroupData::GetTooltipSingleDescriptionForCSS(
    std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode) const
{
    return DescribeSingle("SS", conditionParam1, conditionParam2, mode);
}
void SSGroupData::GetCSSTexture(const Ref<Image>& image, const Ref<Image>& frame) const
{
    const std::string texture = PortraitTexture();
    const Ref<SharedSpritesHolder>& shared = SharedSpritesHolder::Instance();
    // A portrait among the shared sprites is set at once. One that isn't there is loaded on
    // demand, straight into the image.
    if (Ptr<Sprite> portrait = shared->GetWrestlerPortrait(texture)) image->SetSprite(portrait);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(texture), image);
    // The frame is optional; callers that show only the portrait pass null.
    if (!frame) return;
    frame->GetObject().SetActive(true);
    // The frames are indexed by tier. A group stands for rows of several tiers, and here it gets
    // the Gold one whatever the player owns.
    frame->SetSprite(shared->RarityFrames[size_t(WrestlerTier::Gold)]);
}

// ---- The table

Ptr<SSGroupData> SSGroupDataManager::GetData(std::string_view id)
{
    // The id is tried as it is first, and only one that the table doesn't know is translated. The
    // base method is named in full, as the plain name would call this one again.
    Ptr<SSGroupData> row = DataManager::GetData(id);
    return row ? row : DataManager::GetData(SSGroupMappingLTSDataManager::Instance().Translate(id));
}

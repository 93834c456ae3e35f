#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include <optional>

class WrestlerTierData;
struct SSGroupFlatBufferDataRaw;

ENUM(BodyGroup, Small = 0, Medium, Large)

// One superstar as players know it: what its rows of all star counts and tiers share.
class SSGroupData : public FlatRow<SSGroupFlatBufferDataRaw>, public ICSSIdentifierData_R44 {
public:
    using Style = SuperstarStyleType;
    ENUM_IN_CLASS(PortraitState, Grey = 0, Unknown, Excluded) // how the roster shows it to those who don't own it

    std::string Name() const;
    std::string Title() const;
    std::string_view WrestlerGroup() const;
    ::BodyGroup BodyGroup() const;
    float SizeScale() const;
    std::string_view Bio() const;
    std::string_view IntroP1Trigger() const;
    std::string_view IntroP2Trigger() const { return IntroP1Trigger(); }
    std::string dialogueIntro() const;
    std::string dialogueVictory() const;
    bool isVictoryAnimUsingProp() const;
    std::string_view RosterBG() const;
    PortraitState InventoryPortraitState() const;
    int CollectionID() const;
    std::string_view SuperstarStyle() const; // a member of Style by name
    bool CanBeTrainer() const;
    GenderType Gender() const;

    // Looks: the group's own first, then those of its skins in the table's order.
    const List<Ptr<SkinVisualData>>& SkinVisuals() const;
    std::string_view DefaultSkinVisualID() const;
    Ptr<SkinVisualData> DefaultSkinData() const;
    // The visual of that id, else the group's own, else none. An empty id is the group's own.
    Ptr<SkinVisualData> GetSkinVisualData(std::string_view visualID) const;
    std::string_view SkinBoostGroupID() const;

    // Of its own look; empty without one.
    std::string Template() const;
    std::string EntranceTemplate() const;
    std::string PortraitTexture() const;
    std::string PortraitTextureBig() const;
    std::string IntroWrestlerAnimator() const;
    std::string IntroFX() const;
    std::string IntroLights() const;
    std::string IntroProp() const { return {}; }

    // Where the portraits of that name are found.
    static std::string GetPortraitTextureResourceName(std::string_view name) { return std::string(name); }
    static std::string GetPortraitBigTextureResourceName(std::string_view name);

    // Its shards, and the superstar that they recruit or fuse to.
    std::string_view ShardID() const;
    int ShardTargetRarity() const; // a rung
    std::string GetWrestlerIDWithTargetShardRarity() const;
    static std::string GetWrestlerIDWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier);
    // The same search, but it passes over the superstars of the tutorial.
    static Ptr<WrestlerData> GetWrestlerDataWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier);

    // Its tier class. Without one the name is empty and the numbers are -1.
    static constexpr std::string_view DefaultTierStr = "NoTier"; // the id of those whose row names none
    std::string_view TierID() const;
    std::string GetTierClassName() const;
    int GetTierClassPriority() const;
    int GetTierConversionRate() const;
    int GetTierRateLevelPoster() const;

    // The places in a superstar's entourage; they follow from the gender.
    struct Entourage {
        std::string ID;
        int TrainerSlotRarity = 0;
        WrestlerTier TrainerSlotTier = WrestlerTier::Bronze;
        EntourageKind EntourageType = EntourageKind::Trainer;
    };
    const List<Entourage>& Entourages() const;
    int TrainerSlotsMax() const { return Entourages().Count(); }
    int GetTrainerSlotIndex(EntourageKind kind, int otherwise) const;

    // Bundles with its model, with the textures of a variant, and with its animation on the roster. It holds one of each
    // kind, which then serves all its looks.
    std::string GetCharacterAssetBundleName(std::string_view visualID) const;
    std::string GetSSVariantAssetBundleName(std::string_view visualID) const;
    std::string GetRosterAssetBundleName(std::string_view visualID) const;
    static Routine LoadCharacterAssetBundleRoutine(
        const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID);
    static Routine LoadSSTextureAssetBundleRoutine(
        const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID);
    static Routine LoadRosterAssetBundleRoutine(
        const Ptr<SSGroupData>& group, HeldBundle::Done done, Any parameter, std::string_view visualID);
    static Ptr<Bundle> LoadCharacterAssetBundle(const Ptr<SSGroupData>& group); // at once; none when it has to be downloaded
    void UnloadCharacterAssetBundle();                                          // with the textures
    void UnloadSSTextureAssetBundle() { m_textures.Unload(); }
    void UnloadRosterAssetBundle() { m_roster.Unload(); }
    const Ptr<Bundle>& characterAssetBundle() const { return m_character.Get(); }
    const Ptr<Bundle>& ssTextureAssetBundle() const { return m_textures.Get(); }
    const Ptr<Bundle>& rosterAssetBundle() const { return m_roster.Get(); }
    void SetCharacterAssetBundle(Ptr<Bundle> bundle) { m_character.Set(std::move(bundle)); }
    void SetSSTextureAssetBundle(Ptr<Bundle> bundle) { m_textures.Set(std::move(bundle)); }
    void SetRosterAssetBundle(Ptr<Bundle> bundle) { m_roster.Set(std::move(bundle)); }

    static int GetIntValue(std::string_view text); // 0 for what is no whole number

    // As a contest superstar.
    std::string GetTooltipSingleDescriptionForCSS(
        std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode) const override;
    void GetCSSTexture(const Ref<Image>& image, const Ref<Image>& frame) const override;
    std::string GetCSSName() const override { return Name(); }
    std::string GetCSSTitle() const override { return Title(); }

private:
    Ptr<WrestlerTierData> GetTier() const;

    mutable std::optional<List<Ptr<SkinVisualData>>> m_skinVisuals;
    mutable List<Entourage> m_entourages;
    HeldBundle m_character, m_textures, m_roster;
};

class SSGroupDataManager : public DataManager<SSGroupData> {
    BINARY_TABLE_MANAGER(SSGroupDataManager)
public:
    // By the short id or the long one.
    Ptr<SSGroupData> GetData(std::string_view id);
    // By exactly this id.
    Ptr<SSGroupData> GetData(std::string_view id, bool allowNull) override { return DataManager::GetData(id, allowNull); }
    Ptr<SSGroupData> GetData(int index) const { return DataManager::GetData(index); }
    void UnloadAllCharacterAssetBundles();
};

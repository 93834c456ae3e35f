#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "engine/core/Enum.h"
#include "superstars/Forward.h"

struct SkinBoostsFlatBufferDataRaw;
struct SkinVisualFlatBufferDataRaw;
struct SkinsFlatBufferDataRaw;

ENUM(SkinRarity, Common = 1, Uncommon, Rare)

// A look: model, portraits, icon and what belongs to the entrance.
class SkinVisualData : public FlatRow<SkinVisualFlatBufferDataRaw> {
public:
    static constexpr std::string_view kBaseVariant = "Base";

    std::string_view Template() const;
    std::string_view EntranceTemplate() const;
    std::string_view SkinVariant() const; // of the model's textures
    std::string_view PortraitTexture() const;
    std::string PortraitTextureBig() const;
    std::string SkinIcon() const;
    std::string SkinName() const;
    std::string_view SkinNameUnlocalized() const;
    SkinRarity Rarity() const;
    std::string_view IntroWrestlerAnimator() const;
    std::string_view IntroProp() const;
    std::string_view IntroLights() const;
    std::string_view IntroFX() const;

    // Where the pictures of these names are.
    static std::string GetPortraitBigTextureResourceName(std::string_view name);
    static std::string GetSkinIconTextureResourceName(std::string_view name);

    Ptr<SkinData> GetSkinData() const; // none for the looks that groups have by themselves
    std::string GetSkinDataID() const;
    Ptr<SSGroupData> GetSSGroupData() const;

    // Bundles with its model and with the textures of its variant.
    std::string GetCharacterAssetBundleName() const;
    std::string GetSSVariantAssetBundleName() const;
    static Routine LoadCharacterAssetBundleRoutine(const Ptr<SkinVisualData>& visual, HeldBundle::Done done, Any parameter);
    static Routine LoadSSTextureAssetBundleRoutine(const Ptr<SkinVisualData>& visual, HeldBundle::Done done, Any parameter);
    void UnloadCharacterAssetBundle(); // with the textures
    void UnloadSSTextureAssetBundle() { m_textures.Unload(); }
    const Ptr<Bundle>& characterAssetBundle() const { return m_character.Get(); }
    const Ptr<Bundle>& ssTextureAssetBundle() const { return m_textures.Get(); }

private:
    HeldBundle m_character, m_textures;
};
class SkinVisualDataManager : public DataManager<SkinVisualData> {
    BINARY_TABLE_MANAGER(SkinVisualDataManager)
};

// A skin that players can own. Its look is a row of its own.
class SkinData : public FlatRow<SkinsFlatBufferDataRaw> {
public:
    std::string_view SkinID() const { return ID; }
    std::string_view SSGroupID() const;
    int DisplayOrder() const;
    std::string_view SkinVisualID() const;
    Ptr<SkinVisualData> SkinVisual() const;

    Ptr<CurrencyData> Currency() const;
    int Cost() const;
    Ptr<CurrencyData> DuplicateRewardCurrency() const; // what a second one turns into
    int DuplicateRewardValue() const;
};
class SkinDataManager : public DataManager<SkinData> {
    BINARY_TABLE_MANAGER(SkinDataManager)
public:
    Ptr<SkinData> Find(const SkinVisualData& visual); // the first one that looks so
    List<Ptr<SkinData>> FindAll(std::string_view groupID);
    std::string GetSkinBoostGroupID(std::string_view groupID); // empty for a group without skins
    // Whether a look stands before another one: the group's own first.
    static bool SortByDisplayOrder(const Ptr<SkinVisualData>& a, const Ptr<SkinVisualData>& b);

protected:
    void Clear() override;
    void PostLoad() override;

private:
    Map<std::string_view, Ptr<SkinData>> m_byVisual;
};

// What those get in battle who own so many skins of a group.
class SkinBoostsData : public FlatRow<SkinBoostsFlatBufferDataRaw> {
public:
    std::string_view SkinBoostGroupID() const;
    int SkinCount() const; // the group's own look included
    std::string_view BoostID() const;
};
class SkinBoostsDataManager : public DataManager<SkinBoostsData> {
    BINARY_TABLE_MANAGER(SkinBoostsDataManager)
public:
    List<Ptr<SkinBoostsData>> GetBoostsOfGivenBoostGroupID(std::string_view id);
};

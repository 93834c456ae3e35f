#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "engine/core/Enum.h"
#include "superstars/Forward.h"

class SkinData;

struct SkinVisualFlatBufferDataRaw;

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
    const Ptr<Bundle>& rosterAssetBundle() const { return m_roster.Get(); } // only ever set from outside
    void SetCharacterAssetBundle(Ptr<Bundle> bundle) { m_character.Set(std::move(bundle)); }
    void SetSSTextureAssetBundle(Ptr<Bundle> bundle) { m_textures.Set(std::move(bundle)); }
    void SetRosterAssetBundle(Ptr<Bundle> bundle) { m_roster.Set(std::move(bundle)); }

private:
    HeldBundle m_character, m_textures, m_roster;
};
class SkinVisualDataManager : public DataManager<SkinVisualData> {
    BINARY_TABLE_MANAGER(SkinVisualDataManager)
};

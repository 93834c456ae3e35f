#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class EraAndStableData;
class Image;
class Material;
class RewardEntry;
class Sprite;
class Texture;
enum class InvasionPhase : int;
enum class InvasionRank : int;
enum class SeasonRank : int;

// The pictures that many screens share, as lists in its template, and the rules by which a value finds its picture. What is in
// no list is loaded by name. Values come from tables and servers: outside a list there is no picture.
class SharedSpritesHolder : public Component {
    COMPONENT(SharedSpritesHolder, Component)
public:
    static Ref<SharedSpritesHolder> Instance(); // none without a SharedSpriteLoader
    static bool HasInstance() { return bool(Instance()); }

    // ---- Gems, by colour
    Ptr<Sprite> GetGemSprite(GemType color) const { return OfColor(GemIcons, color); }
    Ptr<Sprite> GetBlankGemSprite(GemType color) const { return OfColor(GemSpritesBlank, color); }
    Ptr<Sprite> GetIconGemSprite(GemType color) const { return OfColor(GemSpritesBlank, color); }
    Ptr<Sprite> GetIconGemShadowSprite(GemType color) const { return OfColor(GemShadowSprite, color); }
    Ptr<Sprite> GetGemFXMaskSprite(GemType color) const { return OfColor(GemSpritesFXMask, color); }
    Ptr<Sprite> GetMoveCardFameSprite(GemType color) const { return OfColor(MoveCardFrames, color); }
    Ptr<Sprite> GetHardcoreGemSprite(GemType) const { return nullptr; }
    Color GetGemColor(GemType color) const; // white for what is no gem

    // ---- Superstars
    Ptr<Sprite> GetWrestlerTileFrameSprite(WrestlerTier tier) const { return At(RarityFrames, int(tier)); }
    Ptr<Sprite> GetWrestlerTileBradeSprite(WrestlerTier tier) const { return At(RarityBlades, int(tier)); }
    Ptr<Sprite> GetRarityStarSprite(WrestlerTier tier) const { return At(RarityStarSprite, int(tier)); }
    Ptr<Sprite> GetBlankRarityStarSprite(WrestlerTier tier) const { return At(BlankRarityStarSprite, int(tier)); }
    Ptr<Sprite> GetNewRarityStarSprite(WrestlerTier tier) const { return At(NewRarityStarSprite, int(tier)); }
    Ptr<Sprite> GetNewBlankRarityStarSprite(WrestlerTier tier) const { return At(NewBlankRarityStarSprite, int(tier)); }
    Ptr<Sprite> GetWrestlerStyleSprite(int style) const { return At(m_WrestlerStylesSprite, style); }
    Ptr<Sprite> GetWrestlerStyleSprite(std::string_view styleName) const;
    Ptr<Sprite> GetMysteryWrestlerPortraitBigSprite(GenderType gender) const
    {
        return At(MysteryWrestlerPortraitBigSprites, PlaceOf(gender));
    }
    Ptr<Sprite> GetLilMysteryWrestlerPortraitSprite(GenderType gender) const
    {
        return At(LilMysteryWrestlerPortraitSprites, PlaceOf(gender));
    }
    Ptr<Sprite> GetMysteryWrestlerPortraitSprite(GenderType gender) const; // there is none for all genders
    Ptr<Sprite> GetWrestlerPortrait(std::string_view texture) const;       // none when it isn't among the shared ones
    Ptr<Sprite> GetWrestlerPortrait(const WrestlerItem& wrestler) const;
    Ptr<Sprite> GetWrestlerPortrait(const WrestlerData& wrestler) const;
    void LoadWrestlerPortrait_R33(
        std::string_view texture, const Ref<Image>& image) const; // the shared portrait, or one that is downloaded
    static std::string GetODLWrestlerPortraitSpriteName(std::string_view texture) { return "UI/WrestlersPortrait/" + std::string(texture); }

    // ---- Classes, counted from black to purple; a style adds its mark
    static std::string GetClassIconNameFromEra(int classIndex);
    static std::string GetClassIconNameFromEra(GemType color);
    Ptr<Sprite> GetClassGemSprite(int classIndex, std::string_view style = {}) const;
    Ptr<Sprite> GetClassGemSprite(GemType color, std::string_view style = {}) const;
    Ptr<Sprite> GetJQVSClassGemSprite(int classIndex, std::string_view style = {}) const;

    // ---- Rewards
    Ptr<Sprite> GetTierContainerIconSprite(const RewardEntry& reward) const;
    Ptr<Texture> GetBigContainerPrefabTexture(const RewardEntry& reward) const;
    Ref<SceneObject> GetRarityPosterPersistentVFX(const RewardEntry& reward) const;
    // Calls back with the texture, or none; not at all when the picture is a shared one.
    static void LoadMapRewardSpriteToImage(
        const Ref<Image>& image, const RewardEntry& reward, Callback<const Ptr<Texture>&> done = nullptr);

    // ---- Features, by their enumerations
    Ptr<Sprite> GetMissionTypeIcon(int missionType) const { return At(MissionTypeIcons, missionType); }
    Ptr<Sprite> GetSSEnhanceTypeIcon(int infoType) const { return At(SSEnhanceIcons, infoType); }
    Ptr<Sprite> GetInventorySectionIcon(int section) const { return At(RosterSectionIcons, section); }
    Ptr<Sprite> GetFactionMileStoneIconSprite(int milestone) const { return At(FactionMileStoneIcons, milestone); }
    Ptr<Sprite> GetFactionMileStoneSprite(std::string_view texture) const;
    Ptr<Sprite> GetImageInvasionState(InvasionPhase phase) const;
    Ptr<Sprite> GetIconInvasionRank(InvasionRank rank) const;
    Ptr<Sprite> GetGradientInvasion(const Color& team) const;
    Ptr<Sprite> GetIconSeason(SeasonRank rank) const;
    Ptr<Sprite> GetButtonSprite(std::string_view color) const;
    Ptr<Sprite> GetButtonSpriteR42(std::string_view color) const;

    // ---- Effects of the board
    Ref<SceneObject> GetGemModifierIconPrefab(GemModifier) const { return gemModifierIconPrefab; }
    Ref<SceneObject> GetGemModifierInitiateFXPrefab(GemModifier modifier) const
    {
        return At(gemModifierInitiateFXPrefabs, GetGemModifierIndex(modifier));
    }
    static int GetGemModifierIndex(GemModifier modifier); // its place among all; -1: none
    Ref<SceneObject> GetGemModifierIdleFXPrefab(GemType color) const;
    Ref<SceneObject> GetGemFreezeIdleFXPrefab(bool isOpponent) const
    {
        return isOpponent ? gemTypeIdleFXPrefab_Freeze_Opp : gemTypeIdleFXPrefab_Freeze;
    }
    Ref<SceneObject> GetSnowfallGemDestroyFXPrefab() const { return snowfallGemModifierDestroyFXPrefab; }
    Ref<SceneObject> GetSnowfallGemChangeFXPrefab() const { return snowfallGemChangeFXPrefab; }
    Ref<SceneObject> GetSnowfallGemFXPrefab() const { return snowfallIdleFXPrefab; }
    Ref<SceneObject> GetSmokeGemDestroyFXPrefab() const { return smokeGemModifierDestroyFXPrefab; }
    Ref<SceneObject> GetSmokeGemChangeFXPrefab() const { return smokeGemChangeFXPrefab; }
    Ref<SceneObject> GetSmokeGemFXPrefab() const { return smokeIdleFXPrefab; }

    // ---- Arenas and belts
    static void LoadArenaTexture(std::string_view arena, const Ptr<Material>& material);
    // What the paths of belt plates are made of.
    static constexpr char SIDE_PLATE_URL[] = "UI/R39/Belt/Groups/";
    static constexpr char SIDE_PLATE[] = "side_plate", SIDE_PLATE_DEFAULT[] = "general", RANDOM_KEY[] = "Random";
    static constexpr char BELT_GROUP1[] = "BeltGrp1", BELT_GROUP2[] = "BeltGrp2", BELT_GROUP3[] = "BeltGrp3";
    static constexpr char BELT_ERA_RANDOM[] = "ui_grouplogo_era_random", BELT_ERA_PORTRAIT[] = "UI/Wrestlers/";
    enum class Side { Left, Right };
    enum class Plate { Side, Center };
    static void BeltSidePlateLoader_R39(const Ref<Image>& image, int beltRarity, std::string_view eraID, Side side);
    static void BeltCenterPlateLoader_R39(const Ref<Image>& image, std::string_view eraID, int beltRarity);
    static void BeltSidePlateEraGroupLoader_R39(const Ref<Image>& image, std::string_view eraID);
    static void BeltRandomGroupLoader_R39(const Ref<Image>& image, std::string_view name);
    static std::string_view GetURLBaseBeltRarity(int beltRarity, Plate plate);
    static void StartLoadODL(const Ref<Image>& image, const std::string& path); // unless the image shows it already

    void OnCreated() override;

    // Features also read these lists themselves. Those of tiers are counted from bronze, those of colours from black.
    List<Ptr<Sprite>> CardFrames, PosterFrames;
    Ptr<Sprite> NoTierContainerIcon;
    List<Ptr<Sprite>> TierContainerIcons;
    List<Ref<SceneObject>> RarityPosterRevealVFX; // from one star on
    Ptr<Texture> NoTierContainerPrefabTexture;
    List<Ptr<Texture>> TierContainerPrefabTexture;
    List<Ptr<Sprite>> RarityFrames, RarityBlades;
    Ptr<Sprite> NoTierRarityStarSprite, EmptyStarSprite;
    List<Ptr<Sprite>> RarityStarSprite, BlankRarityStarSprite, NewRarityStarSprite, NewBlankRarityStarSprite;
    Ptr<Sprite> MapRewardBadgeIcon, MapRewardPosterIcon, MapRewardTokenIcon, GoldLootIcon;
    List<Ptr<Sprite>> GemIcons;
    List<Color> GemColors; // up to loot
    List<Ptr<Sprite>> GemSpritesBlank, GemShadowSprite, GemSpritesHardcore, GemSpritesFXMask, MoveCardFrames;
    List<Ptr<Sprite>> FactionMileStoneIcons;
    Ref<SceneObject> gemModifierIconPrefab;
    List<Ref<SceneObject>> gemModifierInitiateFXPrefabs, gemTypeIdleFXPrefabs;
    Ref<SceneObject> gemTypeIdleFXPrefab_Freeze, gemTypeIdleFXPrefab_Freeze_Opp;
    Ref<SceneObject> snowfallGemModifierDestroyFXPrefab, snowfallGemChangeFXPrefab, snowfallIdleFXPrefab;
    Ref<SceneObject> smokeGemModifierDestroyFXPrefab, smokeGemChangeFXPrefab, smokeIdleFXPrefab;
    Ref<SceneObject> LoadingIconPrefab;
    List<Ptr<Sprite>> WrestlerPortraits, FactionMileStones; // by name
    List<Ptr<Sprite>> MissionTypeIcons;
    Ptr<Sprite> MissionLimitedTimeIcon;
    List<Ptr<Sprite>> SSEnhanceIcons, RosterSectionIcons;
    List<Ptr<Sprite>> rankIcons, sprTitleInvasion, gradientInvasion, rankSeason;
    List<Ptr<Sprite>> spriteOpponentBackgrounds;
    List<Ptr<Sprite>> MysteryWrestlerPortraitBigSprites, MysteryWrestlerPortraitSprites, LilMysteryWrestlerPortraitSprites;
    List<Ptr<Sprite>> buttonSprites, buttonSprites_r42; // green, grey, orange; orange, grey, blue
    Ptr<Sprite> sprBeltFrame, sprBeltIcon, sprRuneShapeIcon;
    Ref<SceneObject> SCGMain, SCGTurnCountVFX, SCGTurnCountEndVFX, SCGBreakOnceVFX, SCGTransitionVFX, SCGIdleVFX;
    List<Ptr<Sprite>> m_WrestlerStylesSprite;

private:
    template <class T>
    static T At(const List<T>& list, int place)
    {
        return place >= 0 && place < list.Count() ? list[size_t(place)] : T();
    }
    static Ptr<Sprite> OfColor(const List<Ptr<Sprite>>& list, GemType color);
    static int PlaceOf(GenderType gender);
    static Ptr<Sprite> Find(const List<Ptr<Sprite>>& list, std::string_view texture);
};

CONTROLLER_LOADER(SharedSpriteLoader, SharedSpritesHolder, "Prefabs/SharedSpriteHolder")

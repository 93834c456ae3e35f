#include "items/tiles/SharedSpritesHolder.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "battle/rules/Enums.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "factions/invasion/InvasionEnums.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(SharedSpritesHolder)
{
    TEMPLATE("Prefabs/SharedSpriteHolder");
    FIELDS(CardFrames, NoTierContainerIcon, TierContainerIcons, NoTierContainerPrefabTexture, TierContainerPrefabTexture)
    FIELDS(RarityFrames, RarityBlades, NoTierRarityStarSprite, EmptyStarSprite)
    FIELDS(RarityStarSprite, BlankRarityStarSprite, NewRarityStarSprite, NewBlankRarityStarSprite)
    FIELDS(MapRewardBadgeIcon, MapRewardPosterIcon, MapRewardTokenIcon, GoldLootIcon)
    FIELDS(GemIcons, GemColors, GemSpritesBlank, GemShadowSprite, GemSpritesFXMask, MoveCardFrames, FactionMileStoneIcons)
    FIELDS(gemModifierIconPrefab, gemTypeIdleFXPrefab_Freeze, gemTypeIdleFXPrefab_Freeze_Opp)
    FIELDS(snowfallGemModifierDestroyFXPrefab, snowfallGemChangeFXPrefab, snowfallIdleFXPrefab)
    FIELDS(smokeGemModifierDestroyFXPrefab, smokeGemChangeFXPrefab, smokeIdleFXPrefab)
    FIELDS(LoadingIconPrefab, MissionTypeIcons, MissionLimitedTimeIcon, SSEnhanceIcons, RosterSectionIcons)
    FIELDS(rankIcons, sprTitleInvasion, gradientInvasion, rankSeason, spriteOpponentBackgrounds)
    FIELDS(MysteryWrestlerPortraitBigSprites, MysteryWrestlerPortraitSprites, LilMysteryWrestlerPortraitSprites, buttonSprites,
        buttonSprites_r42)
    FIELDS(sprBeltFrame, sprBeltIcon, sprRuneShapeIcon, SCGMain, SCGTurnCountVFX, SCGTurnCountEndVFX, SCGBreakOnceVFX, SCGTransitionVFX)
    FIELDS(m_WrestlerStylesSprite)
    OPTIONAL_FIELDS(PosterFrames, RarityPosterRevealVFX, GemSpritesHardcore, gemModifierInitiateFXPrefabs, gemTypeIdleFXPrefabs,
        WrestlerPortraits, FactionMileStones, SCGIdleVFX)
}

DESCRIBE(SharedSpriteLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<SharedSpritesHolder> SharedSpritesHolder::Instance() { return SharedSpriteLoader::Find(); }

void SharedSpritesHolder::OnCreated()
{
    gemModifierIconPrefab = ZQXTemplateManager::FixPrefab(gemModifierIconPrefab);
    for (List<Ref<SceneObject>>* effects : {&gemModifierInitiateFXPrefabs, &gemTypeIdleFXPrefabs})
        for (Ref<SceneObject>& effect : *effects) effect = ZQXTemplateManager::FixPrefab(effect);
}

// ---- Gems

Ptr<Sprite> SharedSpritesHolder::OfColor(const List<Ptr<Sprite>>& list, GemType color)
{
    return color == GemType::None ? nullptr : At(list, TFUtils::GetGemTypeIndex(color));
}

Color SharedSpritesHolder::GetGemColor(GemType color) const
{
    return At(GemColors, TFUtils::GetGemTypeIndex(color == GemType::Rainbow ? GemType::Loot : color));
}

int SharedSpritesHolder::GetGemModifierIndex(GemModifier modifier)
{
    int place = 0;
    for (GemModifier other : All<GemModifier>()) {
        if (other == modifier) return place;
        ++place;
    }
    return -1;
}

Ref<SceneObject> SharedSpritesHolder::GetGemModifierIdleFXPrefab(GemType color) const
{
    return At(gemTypeIdleFXPrefabs, int(PerGem<int>::PlaceOf(color)));
}

// ---- Superstars

// Slower devices have smaller pictures of their own.
static std::string QualityPrefix()
{
    if (ZQXLODManager::IsLowEndDevice()) return "low_";
    return ZQXLODManager::IsHDDevice() ? "" : "mhirez_";
}

Ptr<Sprite> SharedSpritesHolder::Find(const List<Ptr<Sprite>>& list, std::string_view texture)
{
    const std::string name = QualityPrefix() + std::string(texture);
    for (const Ptr<Sprite>& sprite : list)
        if (sprite && sprite->GetName() == name) return sprite;
    return nullptr;
}

Ptr<Sprite> SharedSpritesHolder::GetWrestlerPortrait(std::string_view texture) const { return Find(WrestlerPortraits, texture); }

Ptr<Sprite> SharedSpritesHolder::GetWrestlerPortrait(const WrestlerItem& wrestler) const
{
    return GetWrestlerPortrait(wrestler.PortraitTexture());
}

Ptr<Sprite> SharedSpritesHolder::GetWrestlerPortrait(const WrestlerData& wrestler) const
{
    return GetWrestlerPortrait(wrestler.PortraitTexture());
}

Ptr<Sprite> SharedSpritesHolder::GetFactionMileStoneSprite(std::string_view texture) const { return Find(FactionMileStones, texture); }

void SharedSpritesHolder::LoadWrestlerPortrait_R33(std::string_view texture, const Ref<Image>& image) const
{
    if (!image) return;
    if (const Ptr<Sprite> shared = GetWrestlerPortrait(texture)) image->SetSprite(shared);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(GetODLWrestlerPortraitSpriteName(texture), image);
}

Ptr<Sprite> SharedSpritesHolder::GetWrestlerStyleSprite(std::string_view styleName) const
{
    const std::optional<SuperstarStyleType> style = Parse<SuperstarStyleType>(styleName);
    return style ? GetWrestlerStyleSprite(int(*style)) : nullptr;
}

int SharedSpritesHolder::PlaceOf(GenderType gender) { return IsDefined(gender) ? int(gender) : int(GenderType::Male); }

Ptr<Sprite> SharedSpritesHolder::GetMysteryWrestlerPortraitSprite(GenderType gender) const
{
    return At(MysteryWrestlerPortraitSprites, gender == GenderType::Female ? 1 : 0);
}

// ---- Classes

static std::string_view ClassName(int classIndex)
{
    constexpr std::string_view names[] = {"Black", "Red", "Blue", "Green", "Yellow", "Purple"};
    return classIndex >= 0 && classIndex < std::ssize(names) ? names[classIndex] : std::string_view();
}

std::string SharedSpritesHolder::GetClassIconNameFromEra(int classIndex)
{
    if (ClassName(classIndex).empty()) return {};
    const Ptr<EraAndStableData> row = EraAndStableDataManager::Instance().GetData("Color_" + std::string(ClassName(classIndex)), true);
    return row ? std::string(row->LogoTexture()) : std::string();
}

std::string SharedSpritesHolder::GetClassIconNameFromEra(GemType color) { return GetClassIconNameFromEra(TFUtils::GetGemTypeIndex(color)); }

static Ptr<Sprite> LoadWithStyle(std::string path, std::string_view style)
{
    if (path.empty()) return nullptr;
    if (!style.empty()) path += "_" + std::string(style.substr(0, 1));
    return ZQXResourceManager::LoadResource<Sprite>(path);
}

Ptr<Sprite> SharedSpritesHolder::GetClassGemSprite(int classIndex, std::string_view style) const
{
    return LoadWithStyle(GetClassIconNameFromEra(classIndex), style);
}

Ptr<Sprite> SharedSpritesHolder::GetClassGemSprite(GemType color, std::string_view style) const
{
    return LoadWithStyle(GetClassIconNameFromEra(color), style);
}

Ptr<Sprite> SharedSpritesHolder::GetJQVSClassGemSprite(int classIndex, std::string_view style) const
{
    const std::string_view name = ClassName(classIndex);
    return name.empty() ? nullptr
                        : LoadWithStyle("UI/VIP_DownloadFirst/JQVS/JQVS_Group_Logo/JQVS_UI_GroupLogo_Class" + std::string(name), style);
}

// ---- Rewards

static int TierOf(const RewardEntry& reward) { return reward.ItemRewarded ? reward.ItemRewarded->Tier() : -1; }

Ptr<Sprite> SharedSpritesHolder::GetTierContainerIconSprite(const RewardEntry& reward) const
{
    return TierOf(reward) == -1 ? NoTierContainerIcon : At(TierContainerIcons, TierOf(reward));
}

Ptr<Texture> SharedSpritesHolder::GetBigContainerPrefabTexture(const RewardEntry& reward) const
{
    return TierOf(reward) == -1 ? NoTierContainerPrefabTexture : At(TierContainerPrefabTexture, TierOf(reward));
}

Ref<SceneObject> SharedSpritesHolder::GetRarityPosterPersistentVFX(const RewardEntry& reward) const
{
    return reward.ItemRewarded ? At(RarityPosterRevealVFX, reward.ItemRewarded->Rarity - 1) : nullptr;
}

void SharedSpritesHolder::LoadMapRewardSpriteToImage(const Ref<Image>& image, const RewardEntry& reward, Callback<const Ptr<Texture>&> done)
{
    if (!image) return;
    std::string texture;
    if (const Ptr<InventoryItem>& item = reward.ItemRewarded) {
        switch (item->ItemType) {
        case InventoryItemType::Poster: texture = item->Poster->PosterTexture(); break;
        case InventoryItemType::Token: texture = item->Token->TokenTexture; break;
        case InventoryItemType::Currency: texture = item->Currency->IconTexture; break;
        case InventoryItemType::Badge: {
            const Ref<SharedSpritesHolder> shared = Instance();
            if (!shared || !shared->MapRewardBadgeIcon) break;
            image->SetSprite(shared->MapRewardBadgeIcon);
            image->GetObject().SetActive(true);
            image->SetComponentEnabled(true);
            return;
        }
        default: break;
        }
    }
    if (!texture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(texture, image, std::move(done));
    else if (done) done(nullptr);
}

// ---- Features

// The place of a value among those that have a picture of their own. Any other value gets the place behind them.
template <class T>
static int PlaceAmong(const T& value, std::initializer_list<std::type_identity_t<T>> known)
{
    return int(std::ranges::find(known, value) - known.begin());
}

Ptr<Sprite> SharedSpritesHolder::GetImageInvasionState(InvasionPhase phase) const
{
    return At(sprTitleInvasion, PlaceAmong(phase, {InvasionPhase::Battling, InvasionPhase::Preparation}));
}

Ptr<Sprite> SharedSpritesHolder::GetIconInvasionRank(InvasionRank rank) const
{
    return At(rankIcons, IsDefined(rank) ? int(rank) : int(InvasionRank::Third));
}

Ptr<Sprite> SharedSpritesHolder::GetGradientInvasion(const Color& team) const
{
    constexpr Color kBlue{0, 0, 1, 1}, kGreen{0, 1, 0, 1};
    return At(gradientInvasion, PlaceAmong(team, {kBlue, kGreen}));
}

Ptr<Sprite> SharedSpritesHolder::GetIconSeason(SeasonRank rank) const
{
    return At(rankSeason, PlaceAmong(rank, {SeasonRank::Legendary, SeasonRank::Gold, SeasonRank::Silver}));
}

Ptr<Sprite> SharedSpritesHolder::GetButtonSprite(std::string_view color) const
{
    if (color == "Grey") return At(buttonSprites, 1);
    if (color == "Orange") return At(buttonSprites, 2);
    return At(buttonSprites, 0);
}

Ptr<Sprite> SharedSpritesHolder::GetButtonSpriteR42(std::string_view color) const
{
    if (buttonSprites_r42.empty()) return GetButtonSprite(color);
    if (color == "Orange") return At(buttonSprites_r42, 0);
    if (color == "Grey") return At(buttonSprites_r42, 1);
    if (color == "Blue") return At(buttonSprites_r42, 2);
    return At(buttonSprites, 0); // the newer set has no green
}

// ---- Arenas and belts

void SharedSpritesHolder::LoadArenaTexture(std::string_view arena, const Ptr<Material>& material)
{
    ZQXResourceManager::LoadOnDemandLooseTextureResourceToRawImage(
        "3D/Arena/" + std::string(arena.empty() ? "Arena_Default_D" : arena), material);
}

void SharedSpritesHolder::StartLoadODL(const Ref<Image>& image, const std::string& path)
{
    if (!image || (image->GetSprite() && image->GetSprite()->GetName() == path)) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

static Ptr<EraAndStableData> FindEra(std::string_view id) { return EraAndStableDataManager::Instance().GetData(id, true); }

std::string_view SharedSpritesHolder::GetURLBaseBeltRarity(int beltRarity, Plate plate)
{
    if (beltRarity <= 2) return plate == Plate::Center ? "" : BELT_GROUP1;
    return beltRarity >= 6 && plate == Plate::Center ? BELT_GROUP3 : BELT_GROUP2;
}

void SharedSpritesHolder::BeltSidePlateLoader_R39(const Ref<Image>& image, int beltRarity, std::string_view eraID, Side side)
{
    const Ptr<EraAndStableData> era = FindEra(eraID);
    std::string group = !era && eraID == RANDOM_KEY ? RANDOM_KEY : SIDE_PLATE_DEFAULT;
    if (era && era->ID.starts_with("Color")) {
        const List<std::string> parts = Split(era->ID, '_');
        if (parts.size() > 1) group = parts[1];
    }
    const std::string sideName = side == Side::Left ? "Left" : "Right";
    const std::string rarity(GetURLBaseBeltRarity(beltRarity, Plate::Side));
    StartLoadODL(image, SIDE_PLATE_URL + sideName + "_" + SIDE_PLATE + "_" + group + "_" + rarity);
}

void SharedSpritesHolder::BeltCenterPlateLoader_R39(const Ref<Image>& image, std::string_view eraID, int beltRarity)
{
    const Ptr<EraAndStableData> era = FindEra(eraID);
    std::string path = era && era->ID.starts_with("Era") ? std::string(era->BeltTexture()) : std::string(SIDE_PLATE_URL) + BELT_ERA_RANDOM;
    if (const std::string_view rarity = GetURLBaseBeltRarity(beltRarity, Plate::Center); !rarity.empty()) path += "_" + std::string(rarity);
    StartLoadODL(image, path);
}

void SharedSpritesHolder::BeltSidePlateEraGroupLoader_R39(const Ref<Image>& image, std::string_view eraID)
{
    const Ptr<EraAndStableData> era = FindEra(eraID);
    if (!era) return;
    if (!era->BeltTexture().empty()) StartLoadODL(image, std::string(era->BeltTexture()));
    else if (era->LogoTexture().find(BELT_ERA_PORTRAIT) != std::string_view::npos) StartLoadODL(image, std::string(era->LogoTexture()));
}

void SharedSpritesHolder::BeltRandomGroupLoader_R39(const Ref<Image>& image, std::string_view name)
{
    StartLoadODL(image, SIDE_PLATE_URL + std::string(name));
}

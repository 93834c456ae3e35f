#include "items/belts/BeltItemDisplayController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltGroupDisplayController_R39.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BeltItemDisplayController_R39)
{
    TEMPLATE("R39/Prefabs/Belt/BeltItemTile_R39");
    FIELDS(beltIcon, amountText)
    OPTIONAL_FIELDS(rarityFrame, beltBonusIcon, rarityGlow, conditionMainEra, conditionEraGroup, beltSideConditionBG, conditionText,
        pfbBeltSlotTile, objSlotSpawn, mBadgesStrapSlot, beltSetBonus)
    OPTIONAL_FIELDS(rarityMin, rarityMax, rarityRangeContainer, rarityMinImage, rarityMaxImage, rarityContainer, rarityValueText,
        rarityExactImage, slotSprites, randomBeltRaritySprite, randomBeltBonusSprite, imgStar, starText, starGroup, awardInMailContainer,
        mBadge)
    OPTIONAL_FIELDS(ssAvatar, plusIcon, grayscaleImage, FX_EquipableGlow, wrestlerItemTemplate, beltMainObject, slotContainerFXObject,
        auraBeltFXObject, blackBeltFXObject, mainBeltFXObject, subBeltFXObjects, revealAnimControllers)
    BUTTONS(OnClickTile)
}

static constexpr char kConditions[] = "UI/R39/Belt/Conditions/";

static Color ColorOf(BeltRarity rarity)
{
    constexpr uint32_t kColors[] = {0x7B8AAA, 0x3FBF6F, 0x4F8CFF, 0xA65BE0, 0xFFC53D, 0xFF7A45, 0xFF4F9A};
    const uint32_t color = kColors[std::min(size_t(rarity), std::size(kColors) - 1)];
    return {float(color >> 16) / 255, float(color >> 8 & 255) / 255, float(color & 255) / 255, 1};
}

static Ptr<BeltRarityData> RarityOf(const std::string& id) { return BeltRarityDataManager_R39::Instance().GetData(id); }
static bool IsNone(const std::string& bonus) { return ToLower(bonus) == "none"; }
static bool IsGender(const std::string& group) { return group == BeltItem_R39::DEFINE_MALE || group == BeltItem_R39::DEFINE_FEMALE; }

// Who may wear it, in words: "Female, Village Gym".
static std::string Describe(const List<std::string>& groups)
{
    List<std::string> names;
    for (const std::string& id : groups) {
        const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id);
        if (id == BeltItem_R39::DEFINE_MALE) names.Add(ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT"));
        else if (id == BeltItem_R39::DEFINE_FEMALE) names.Add(ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT"));
        else if (group) names.Add(ZQXLocalization::Get(group->Name()));
    }
    return JoinTexts(names, ", ");
}

// ---- A belt that somebody owns

void BeltItemDisplayController_R39::Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount,
    BeltDisplayType displayType, const Ptr<WrestlerItem>& forWhom)
{
    for (const Ref<SceneObject>& part : {rarityRangeContainer, rarityContainer}) Switch(part, false);
    SetupBeltTileClickCallback(std::move(onClick));
    cachedBeltItem = belt;
    cachedBeltDisplayType = displayType;
    const Ptr<BeltRarityData> row = belt->BeltRarityData();
    const BeltRarity rarity = row ? row->beltRarity : BeltRarity::Common;
    ShowPicture(row ? row->BeltTexture : "", beltIcon);
    ShowRarity(rarity); // its frame says it

    ResetGroups();
    Write(conditionText, Describe(belt->Group));
    size_t side = 0;
    for (const std::string& group : belt->Group) ShowGroup(group, rarity, side);

    ShowSlots(*belt);
    const Ptr<NonBuffRuneEffectData> bonus = belt->beltBonus && !IsNone(belt->beltBonus->ID) ? belt->beltBonus->EffectData() : nullptr;
    ShowBonus(bonus && displayType != BeltDisplayType::Reinforce ? bonus->Texture : "");
    ShowSets(*belt);
    ShowWearer(*belt, forWhom);
    SetActiveMailIcons(belt->IsSendToMailReward());
    SetAmountText(amount);
    const List<std::string> wearer = {belt->WresterID};
    Switch(mBadge, !belt->Seen() || BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::BeltIndividual, {belt->ID}));
    SwitchEffects(false);
    ShowSSRestriction(*belt);
    if (!IsRevealed()) return;
    SetActiveMailIcons(false);
    const bool isBag = displayType == BeltDisplayType::GrabbagRevealAnim;
    m_reveal.Prepare(*this, beltMainObject, isBag ? TileReveal::From::Bag : TileReveal::From::Card);
}

void BeltItemDisplayController_R39::Populate(const Ptr<BeltItem_R39>& belt, BeltDisplayType displayType)
{
    Populate(belt, nullptr, {}, displayType);
}

void BeltItemDisplayController_R39::Populate()
{
    for (const Ref<SceneObject>& part : {rarityRangeContainer, rarityContainer}) Switch(part, false);
    Switch(beltIcon, false);
    for (const Ref<SceneObject>& place : objSlotSpawn) Switch(place, false);
    ShowBonus("");
    for (const Ref<Image>& icon : beltSetBonus) Switch(icon, false);
    ResetGroups();
    Switch(ssAvatar, false);
}

void BeltItemDisplayController_R39::ShowRarity(BeltRarity rarity)
{
    if (rarityFrame) rarityFrame->SetColor(ColorOf(rarity));
    Switch(rarityGlow, rarity >= BeltRarity::Epic);
    if (rarityGlow) rarityGlow->SetColor(ColorOf(rarity));
}

void BeltItemDisplayController_R39::ShowSSRestriction(const BeltItem_R39& belt)
{
    if (const Ptr<BeltRarityData> rarity = belt.BeltRarityData()) ShowSSRestriction(rarity->SSRestriction);
}

void BeltItemDisplayController_R39::ShowSSRestriction(int stars)
{
    Switch(imgStar, stars > 0);
    Switch(starGroup, stars > 0);
    Write(starText, Grouped(stars));
    if (stars <= 0) return;
    const auto sprite = ZQXResourceManager::LoadResource<Sprite>(kConditions + ("condition_" + std::to_string(stars)) + "_stars");
    if (imgStar && sprite) imgStar->SetSprite(sprite);
}

// ---- Who may wear it

void BeltItemDisplayController_R39::ResetGroups()
{
    if (conditionMainEra) conditionMainEra->Populate("", BeltRarity::Common);
    for (const Ref<BeltGroupDisplayController_R39>& group : conditionEraGroup) group->Populate("", BeltRarity::Common);
    for (const Ref<Image>& plate : beltSideConditionBG) Switch(plate, false);
}

void BeltItemDisplayController_R39::LoadSidePlate(int side)
{
    if (side < 0 || side >= beltSideConditionBG.Count()) return;
    const auto sprite = ZQXResourceManager::LoadResource<Sprite>(kConditions + ("side_strap_general-" + std::to_string(side + 1)));
    if (!sprite) return;
    beltSideConditionBG[size_t(side)]->SetSprite(sprite);
    Switch(beltSideConditionBG[size_t(side)], true);
}

static SharedSpritesHolder::Side SideOf(size_t place)
{
    return place == 0 ? SharedSpritesHolder::Side::Right : SharedSpritesHolder::Side::Left;
}

// An era has its place in the middle, a colour has a plate of its own, and all others an emblem on a plain one.
void BeltItemDisplayController_R39::ShowGroup(const std::string& id, BeltRarity rarity, size_t& side)
{
    const Ptr<EraAndStableData> group = IsGender(id) ? nullptr : EraAndStableDataManager::Instance().GetData(id);
    if (!group && !IsGender(id)) return;
    if (group && group->LinkCategory() == "Era") {
        if (conditionMainEra) conditionMainEra->Populate(id, rarity);
    } else if (id.find("Color_") != id.npos) {
        if (side >= beltSideConditionBG.size()) return;
        Switch(beltSideConditionBG[side], true);
        SharedSpritesHolder::BeltSidePlateLoader_R39(beltSideConditionBG[side], int(rarity), id, SideOf(side));
        ++side;
    } else if (side < conditionEraGroup.size()) {
        LoadSidePlate(int(side));
        conditionEraGroup[side++]->Populate(id, BeltRarity::Common);
    }
}

// ---- What it does, and who wears it

void BeltItemDisplayController_R39::ShowBonus(const std::string& texture) { ShowPicture(texture, beltBonusIcon); }

void BeltItemDisplayController_R39::ShowSlots(const BeltItem_R39& belt)
{
    for (const Ref<SceneObject>& place : objSlotSpawn) Switch(place, false);
    for (const Ref<SceneObject>& badge : mBadgesStrapSlot) Switch(badge, false);
    for (const Ptr<BeltSlot_R39>& slot : belt.Slots) {
        if (slot->SlotIndex < 1 || slot->SlotIndex > objSlotSpawn.Count()) continue;
        const size_t place = size_t(slot->SlotIndex - 1);
        const Ref<SceneObject>& anchor = objSlotSpawn[place];
        Switch(anchor, true);
        Ref<BeltSlotTileController_R39> tile = anchor->GetComponentBelow<BeltSlotTileController_R39>(Inactive::Include);
        if (!tile && pfbBeltSlotTile) {
            tile = Instantiate(&pfbBeltSlotTile->GetObject(), anchor)->GetComponent<BeltSlotTileController_R39>();
            const Vector2 room = anchor->GetRectTransform().GetRect().Size(), size = tile->GetObject().GetRectTransform().GetRect().Size();
            tile->GetTransform().SetLocalScale({room.x / size.x, room.y / size.y, 1});
            tile->GetTransform().SetLocalPosition({});
        }
        if (!tile) continue;
        tile->Populate(slot, false, nullptr);
        tile->DisableTapAction(true);
        if (place < mBadgesStrapSlot.size())
            Switch(mBadgesStrapSlot[place],
                BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::BeltSlot, {belt.WresterID, std::to_string(slot->SlotIndex)}));
    }
}

void BeltItemDisplayController_R39::ShowSets(const BeltItem_R39& belt)
{
    size_t place = 0;
    for (const auto& [set, count] : belt.RuneSets) {
        const Ptr<NonBuffRuneEffectData> effect = set->RuneSetEffectData();
        for (int i = 0; i < count && place < beltSetBonus.size(); ++i)
            ShowPicture(effect ? effect->Texture : set->Icon, beltSetBonus[place++]);
    }
    for (; place < beltSetBonus.size(); ++place) Switch(beltSetBonus[place], false);
}

bool BeltItemDisplayController_R39::IsEquipable(const BeltItem_R39& belt) { return belt.IsSSWearable(); }

void BeltItemDisplayController_R39::ShowWearer(const BeltItem_R39& belt, const Ptr<WrestlerItem>& forWhom)
{
    const Ptr<WrestlerItem> wearer = belt.wrestlerItem();
    const bool canWear =
        forWhom ? belt.IsSSWearable(*forWhom) && BeltRuneManager_R39::isSsCanEquipBelt(*forWhom, &belt) : IsEquipable(belt);
    const bool isFree = !belt.IsBeltEquipped();
    Switch(FX_EquipableGlow, isFree && canWear);
    Switch(plusIcon, isFree && canWear);
    Switch(grayscaleImage, isFree && !canWear);
    Switch(ssAvatar, bool(wearer));
    if (!wearer || !ssAvatar || !wrestlerItemTemplate) return;
    if (!wrestlerTile) wrestlerTile = Instantiate(&wrestlerItemTemplate->GetObject(), ssAvatar)->GetComponent<WrestlerTileScript>();
    if (wrestlerTile->Wrestler == wearer) return;
    wrestlerTile->TileMode = WrestlerTileMode::StrapR48;
    wrestlerTile->Populate(wearer);
    wrestlerTile->OnClickCallback = onClickWearer;
}

// ---- A reward that brings one of several

void BeltItemDisplayController_R39::PopulateGenerator(const Ptr<BeltGeneratorData>& generator, Callback<> onClick, bool showRarity)
{
    SetActiveMailIcons(false);
    SetAmountText("");
    SetupBeltTileClickCallback(std::move(onClick));
    for (const Ref<SceneObject>& part : {ssAvatar, plusIcon, grayscaleImage, FX_EquipableGlow, mBadge}) Switch(part, false);
    for (const Ref<SceneObject>& place : objSlotSpawn) Switch(place, false);
    for (const Ref<Image>& icon : beltSetBonus) Switch(icon, false);
    SwitchEffects(false);
    ResetGroups();
    Write(conditionText, "");

    const List<std::string>&bonuses = generator->Bonuses, &rarities = generator->Rarities;
    if (bonuses.size() > 1 && rarities.size() > 1 && generator->isRandomGroups()) { // nothing is certain
        ShowRarities({}, false);
        ShowBonus("");
        return SharedSpritesHolder::BeltRandomGroupLoader_R39(beltIcon, "Strap_Random_All");
    }
    ShowRarities(rarities, showRarity);

    // A bonus that is certain is shown, any other is a surprise.
    const Ptr<BeltBonusData> bonus = bonuses.size() == 1 ? BeltBonusDataManager_R39::Instance().GetData(bonuses[0]) : nullptr;
    const Ptr<NonBuffRuneEffectData> effect = bonus ? bonus->EffectData() : nullptr;
    ShowBonus(effect ? effect->Texture : "");
    if (bonuses.size() > 1 && beltBonusIcon && randomBeltBonusSprite) {
        beltBonusIcon->SetSprite(randomBeltBonusSprite);
        Switch(beltBonusIcon, true);
    }

    size_t side = 0;
    List<std::string> certain;
    for (const auto& [kind, groups] : generator->Groups) {
        if (groups.size() > 1) ShowRandomGroup(kind, side);
        if (groups.size() != 1) continue;
        ShowGroup(groups[0], BeltRarity::Common, side);
        certain.Add(groups[0]);
    }
    Write(conditionText, Describe(certain));
}

void BeltItemDisplayController_R39::ShowRandomGroup(const std::string& kind, size_t& side)
{
    if (kind.starts_with("Era")) {
        if (conditionMainEra) conditionMainEra->Populate(SharedSpritesHolder::RANDOM_KEY, BeltRarity::Common);
    } else if (side < beltSideConditionBG.size()) {
        Switch(beltSideConditionBG[side], true);
        SharedSpritesHolder::BeltSidePlateLoader_R39(
            beltSideConditionBG[side], int(BeltRarity::Common), SharedSpritesHolder::RANDOM_KEY, SideOf(side));
        ++side;
    }
}

void BeltItemDisplayController_R39::ShowRarities(const List<std::string>& rarities, bool showRarity)
{
    const Ptr<BeltRarityData> least = rarities.empty() ? nullptr : RarityOf(rarities[0]);
    const Ptr<BeltRarityData> most = rarities.empty() ? nullptr : RarityOf(rarities.back());
    const bool isRange = rarities.size() > 1;
    Switch(rarityRangeContainer, showRarity && isRange && least && most);
    Switch(rarityContainer, showRarity && !isRange && most);
    ShowSSRestriction(0);
    if (!least || !most) return;
    ShowRarity(most->beltRarity);
    const auto show = [&](const Ref<Text>& number, const Ref<Image>& picture, const BeltRarityData& row) {
        Write(number, Grouped(row.intBeltRarity() + 1));
        if (picture && row.intBeltRarity() < slotSprites.Count()) picture->SetSprite(slotSprites[size_t(row.intBeltRarity())]);
    };
    if (isRange) {
        show(rarityMin, rarityMinImage, *least);
        show(rarityMax, rarityMaxImage, *most);
        Switch(beltIcon, true);
        if (randomBeltRaritySprite) beltIcon->SetSprite(randomBeltRaritySprite);
        return;
    }
    show(rarityValueText, rarityExactImage, *most);
    ShowPicture(most->BeltTexture, beltIcon);
    ShowSSRestriction(most->SSRestriction);
}

// ---- Beside that

void BeltItemDisplayController_R39::SetupBeltTileClickCallback(Callback<> onClick)
{
    mClickAction = std::move(onClick);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(bool(mClickAction));
}
void BeltItemDisplayController_R39::OnClickTile()
{
    if (const Callback<> action = mClickAction) action();
}
void BeltItemDisplayController_R39::SetAmountText(const std::string& amount) { Write(amountText, amount); }
void BeltItemDisplayController_R39::SetActiveMailIcons(bool shown) { Switch(awardInMailContainer, shown); }

void BeltItemDisplayController_R39::OnShowBeltPopupDetails()
{
    if (cachedBeltItem) BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<RewardEntry>(New<InventoryItem>(cachedBeltItem), 1));
}

// ---- Its reveal

bool BeltItemDisplayController_R39::IsRevealed() const
{
    return cachedBeltDisplayType == BeltDisplayType::GrabbagRevealAnim || cachedBeltDisplayType == BeltDisplayType::GachaRevealAnim;
}

void BeltItemDisplayController_R39::SwitchEffects(bool on)
{
    for (const Ref<SceneObject>& effect : {auraBeltFXObject, blackBeltFXObject, mainBeltFXObject}) Switch(effect, on);
    if (!on) Switch(slotContainerFXObject, false);
}

void BeltItemDisplayController_R39::ResetVFXState()
{
    SwitchEffects(false);
    for (const Ref<SceneObject>& effect : subBeltFXObjects) Switch(effect, false);
    for (const Ref<UITweenController>& tween : revealAnimControllers) tween->ResetToBeginning();
}

void BeltItemDisplayController_R39::PlayRevealAnim(Callback<> done)
{
    constexpr float kSeconds[] = {2, 2.1f, 2.3f, 2.6f, 3.3f, 3.7f, 4.3f, 0}; // by rarity
    const Ptr<BeltRarityData> row = cachedBeltItem ? cachedBeltItem->BeltRarityData() : nullptr;
    const size_t rarity = size_t(row ? row->beltRarity : BeltRarity::Count);
    const bool isInMail = IsRevealed() && !isOneOfMany && cachedBeltItem->IsSendToMailReward();
    SwitchEffects(true);
    m_reveal.Play(*this, {.tween = rarity < revealAnimControllers.size() ? revealAnimControllers[rarity] : nullptr,
                             .seconds = kSeconds[rarity],
                             .mail = isInMail ? awardInMailContainer : nullptr,
                             .done = [tile = Ref(this), done] {
                                 if (tile) tile->SwitchEffects(false);
                                 if (done) done();
                             }});
}

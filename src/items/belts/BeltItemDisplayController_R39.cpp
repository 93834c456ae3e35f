#include "items/belts/BeltItemDisplayController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltGroupDisplayController_R39.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneSetData.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BeltItemDisplayController_R39)
{
    TEMPLATE("R39/Prefabs/Belt/BeltItemTile_R39");
    FIELD(slots).Size(5);
    FIELDS(beltIcon, amountText)
    OPTIONAL_FIELDS(rarityFrame, beltBonusIcon, beltSetBonus, lockedSlotColor, emptySlotColor, filledSlotColor, rarityValueText, starGroup,
        starText, conditionText, conditionGroups, rarityGlow, awardInMailContainer, ssAvatar, plusIcon, grayscaleImage, mBadge,
        wrestlerItemTemplate, revealTween)
    BUTTONS(OnClickTile)
}

static Color ColorOf(BeltRarity rarity)
{
    constexpr uint32_t kColors[] = {0x7B8AAA, 0x3FBF6F, 0x4F8CFF, 0xA65BE0, 0xFFC53D, 0xFF7A45, 0xFF4F9A};
    const uint32_t color = kColors[std::min(size_t(rarity), std::size(kColors) - 1)];
    return {float(color >> 16) / 255, float(color >> 8 & 255) / 255, float(color & 255) / 255, 1};
}

static void Load(const std::string& path, const Ref<Image>& image)
{
    Switch(image, !path.empty());
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

// Who may wear it, in words: "Female, Village Gym".
static std::string Describe(const List<std::string>& groups)
{
    List<std::string> names;
    for (const std::string& id : groups) {
        const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id);
        if (id == "Male") names.Add(ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT"));
        else if (id == "Female") names.Add(ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT"));
        else if (group) names.Add(ZQXLocalization::Get(group->Name()));
    }
    return JoinTexts(names, ", ");
}

// ---- A belt that somebody owns

void BeltItemDisplayController_R39::Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount,
    BeltDisplayType displayType, const Ptr<WrestlerItem>& forWhom)
{
    cachedBeltItem = belt;
    cachedBeltDisplayType = displayType;
    mClickAction = std::move(onClick);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(bool(mClickAction));
    const Ptr<BeltRarityData> rarity = belt->BeltRarityData();
    if (rarity) ShowRarity(rarity->Name(), ColorOf(rarity->beltRarity), rarity->SSRestriction);
    Switch(rarityGlow, rarity && rarity->beltRarity >= BeltRarity::Epic);
    if (rarityGlow && rarity) rarityGlow->SetColor(ColorOf(rarity->beltRarity));
    Load(rarity ? rarity->BeltTexture : "", beltIcon);
    ShowGroups(belt->Group);
    ShowSlots(belt.get());
    ShowSets(belt.get());
    const Ptr<NonBuffRuneEffectData> bonus = belt->beltBonus ? belt->beltBonus->EffectData() : nullptr;
    Load(bonus ? bonus->Texture : "", beltBonusIcon);
    ShowWearer(belt, forWhom);
    const bool isRevealed = displayType == BeltDisplayType::GrabbagRevealAnim || displayType == BeltDisplayType::GachaRevealAnim;
    SetActiveMailIcons(belt->IsSendToMailReward() && !isRevealed);
    SetAmountText(amount);
    Switch(mBadge, !belt->Seen());
}

void BeltItemDisplayController_R39::ShowGroups(const List<std::string>& groups)
{
    Write(conditionText, Describe(groups));
    for (size_t i = 0; i < conditionGroups.size(); ++i) conditionGroups[i]->Populate(i < groups.size() ? groups[i] : "");
}

void BeltItemDisplayController_R39::ShowRarity(const std::string& name, const Color& color, int stars)
{
    if (rarityFrame) rarityFrame->SetColor(color);
    Write(rarityValueText, name);
    Switch(starText, stars > 0);
    Switch(starGroup, stars > 0);
    Write(starText, std::to_string(stars));
}

void BeltItemDisplayController_R39::ShowSlots(const BeltItem_R39* belt)
{
    for (const Ref<Image>& slot : slots) Switch(slot, false);
    if (!belt) return;
    for (const Ptr<BeltSlot_R39>& slot : belt->Slots) {
        if (slot->SlotIndex < 1 || slot->SlotIndex > slots.Count()) continue;
        const Ref<Image>& image = slots[size_t(slot->SlotIndex - 1)];
        Switch(image, true);
        image->SetColor(slot->SlotStatus == BeltSlotStatus::Filled   ? filledSlotColor
                        : slot->SlotStatus == BeltSlotStatus::Locked ? lockedSlotColor
                                                                     : emptySlotColor);
    }
}

void BeltItemDisplayController_R39::ShowSets(const BeltItem_R39* belt)
{
    size_t place = 0;
    if (belt)
        for (const auto& [set, count] : belt->RuneSets)
            for (int i = 0; i < count && place < beltSetBonus.size(); ++i) Load(set->Icon, beltSetBonus[place++]);
    for (; place < beltSetBonus.size(); ++place) Switch(beltSetBonus[place], false);
}

void BeltItemDisplayController_R39::ShowWearer(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& forWhom)
{
    const Ptr<WrestlerItem> wearer = belt->wrestlerItem();
    const bool canWear = forWhom ? belt->IsSSWearable(*forWhom) && BeltRuneManager_R39::isSsCanEquipBelt(*forWhom, belt.get())
                                 : wearer || belt->IsSSWearable();
    Switch(plusIcon, forWhom && !wearer && canWear);
    Switch(grayscaleImage, !wearer && !canWear);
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
    mClickAction = std::move(onClick);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(bool(mClickAction));
    SetActiveMailIcons(false);
    SetAmountText("");
    for (const Ref<SceneObject>& part : {ssAvatar, plusIcon, grayscaleImage, mBadge}) Switch(part, false);
    ShowSlots(nullptr);
    ShowSets(nullptr);
    const List<std::string>& rarities = generator->Rarities;
    const Ptr<BeltRarityData> worst = rarities.empty() ? nullptr : BeltRarityDataManager_R39::Instance().GetData(rarities[0]);
    const Ptr<BeltRarityData> best = rarities.empty() ? nullptr : BeltRarityDataManager_R39::Instance().GetData(rarities.back());
    const bool isCertain = rarities.size() == 1;
    if (worst && best)
        ShowRarity(isCertain ? best->Name() : worst->Name() + " – " + best->Name(), ColorOf(best->beltRarity),
            isCertain ? best->SSRestriction : 0);
    Switch(rarityValueText, showRarity);
    Load(generator->Texture().empty() && best ? best->BeltTexture : generator->Texture(), beltIcon);
    Switch(rarityGlow, false);
    // A bonus that is certain is shown, any other is a surprise.
    const Ptr<BeltBonusData> bonus =
        generator->Bonuses.size() == 1 ? BeltBonusDataManager_R39::Instance().GetData(generator->Bonuses[0]) : nullptr;
    const Ptr<NonBuffRuneEffectData> effect = bonus ? bonus->EffectData() : nullptr;
    Load(effect ? effect->Texture : "", beltBonusIcon);
    List<std::string> certain;
    for (const auto& [kind, groups] : generator->Groups)
        if (groups.size() == 1) certain.Add(groups[0]);
    ShowGroups(certain);
}

// ---- Beside that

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

void BeltItemDisplayController_R39::ResetVFXState()
{
    if (revealTween) revealTween->ResetToBeginning();
}

void BeltItemDisplayController_R39::PlayRevealAnim(Callback<> done)
{
    constexpr float kSeconds[] = {2, 2.1f, 2.3f, 2.6f, 3.3f, 3.7f, 4.3f, 0}; // by rarity
    const Ptr<BeltRarityData> rarity = cachedBeltItem ? cachedBeltItem->BeltRarityData() : nullptr;
    m_reveal.Play(*this, revealTween, rarity ? kSeconds[int(rarity->beltRarity)] : 0, [tile = Ref(this), done] {
        if (tile && tile->cachedBeltItem) tile->SetActiveMailIcons(tile->cachedBeltItem->IsSendToMailReward() && !tile->isOneOfMany);
        if (done) done();
    });
}

#include "items/belts/plates/RuneTileScript_R39.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneSetData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"
#include "ui/UIButtonScale.h"

DESCRIBE(RuneTileScript_R39)
{
    TEMPLATE("R39/Prefabs/Rune/RuneTile_R39");
    FIELDS(mainEffectTextureIcon)
    OPTIONAL_FIELDS(rarityBorderTexture, setTexture, mainEffectTextureBg, levelText, starText, amountText, starRandomTextMin,
        starRandomTextMax, starRandomTextContainer, selectedObj, selectedObjCheckGreen, newBadgeObj, mBadgeRuneIndividual,
        AwardInMailContainer)
    OPTIONAL_FIELDS(equipedGroup, wrestlerGroup, beltEquipedGroup, wrestlerItemTemplate, overlayGroup, overlayGroupSkillRune, randomFrame,
        randomSetIcon, uiButtonScale)
    OPTIONAL_FIELDS(mainGroup, frameFxObject, numberFXGroup, textFXObjects, basicStarExplode, epicStarExplode, legendaryStarExplode,
        basicMainExplode, epicMainExplode, legendaryMainExplode, basicRevealController, epicRevealController, legendaryRevealController,
        setTextureRevealController, numberTweenControllers)
    BUTTONS(OnTapRuneItem)
}

static std::string BorderOf(RuneRarity rarity)
{
    const Ptr<RuneRarityData> row = RuneRarityDataManager_R39::Instance().GetDataByRarity(rarity);
    return row ? row->Textures : "";
}
static std::string PictureOf(const Ptr<RuneSetData>& set) { return set ? set->Picture() : ""; }

// ---- A rune that somebody owns

void RuneTileScript_R39::Populate(const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount, RuneTileMode mode)
{
    RuneItem = rune;
    tileMode = mode;
    SetupRuneTileClickCallback(std::move(onClick));
    mainEffectTextureIcon->GetTransform().SetLocalScale({1, 1, 1});
    UpdateStarRandomText(false, 0, 0);
    ShowEffect();
    UpdateSelectedStatus();
    Switch(mBadgeRuneIndividual,
        mode == RuneTileMode::Inventory && BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::RuneIndividual, {rune->ID}));
    Switch(newBadgeObj, mode == RuneTileMode::Inventory && rune->IsNew());
    const bool isBuff = rune->Type == RuneType::Buff;
    Switch(levelText, isBuff);
    Switch(starText, isBuff && !IsRevealed());
    if (isBuff) {
        OnUpgradeSuccess();
        Write(starText, Grouped(rune->data ? rune->data->StarLvl() : 0));
    }
    ShowWearer();
    SetAmountText(amount);
    Switch(frameFxObject, IsRevealed());
    SetActiveMailIcons(rune->IsSendToMailReward() && !IsRevealed());
    if (setTexture) setTexture->GetTransform().SetLocalScale({1, 1, 1});
    if (IsRevealed()) {
        ResetAnimState();
        m_reveal.Prepare(*this, mainGroup, mode == RuneTileMode::GrabbagRevealAnim ? TileReveal::From::Bag : TileReveal::From::Card);
    }
}

void RuneTileScript_R39::Populate(const Ptr<RuneData>& row, Callback<> onClick) { Populate(New<RuneItem_R39>(row), std::move(onClick)); }

// Its reveal puts the effect's icon upon its ground; elsewhere one picture has both.
void RuneTileScript_R39::ShowEffect()
{
    const bool isBuff = RuneItem->Type == RuneType::Buff;
    const Ptr<BuffRuneEffectData> effect = isBuff && RuneItem->data ? RuneItem->data->PrimaryEffect() : nullptr;
    const bool hasGround = effect && IsRevealed() && !effect->TextureBg.empty() && mainEffectTextureBg;
    ShowPicture(isBuff ? BorderOf(RuneItem->Rarity()) : "", rarityBorderTexture);
    ShowPicture(hasGround ? effect->TextureBg : "", mainEffectTextureBg);
    ShowPicture(hasGround        ? effect->TextureIcon
                : effect         ? effect->TextureFull
                : RuneItem->data ? RuneItem->data->Textures
                                 : "",
        mainEffectTextureIcon);
    ShowPicture(isBuff && RuneItem->data ? PictureOf(RuneItem->data->SetData()) : "", setTexture);
}

void RuneTileScript_R39::ShowWearer()
{
    const bool isAsked = tileMode == RuneTileMode::Inventory || tileMode == RuneTileMode::RuneDetailInventory;
    const Ptr<BeltItem_R39> belt = isAsked ? RuneItem->BeltItem() : nullptr;
    const Ptr<WrestlerItem> wearer = belt ? belt->wrestlerItem() : nullptr;
    Switch(equipedGroup, isAsked && RuneItem->IsEquiped());
    Switch(wrestlerGroup, bool(wearer));
    Switch(beltEquipedGroup, !wearer);
    if (!wearer || !wrestlerGroup || !wrestlerItemTemplate) return;
    if (!wrestlerTile) wrestlerTile = Instantiate(&wrestlerItemTemplate->GetObject(), wrestlerGroup)->GetComponent<WrestlerTileScript>();
    wrestlerTile->TileMode = WrestlerTileMode::FactionChatRequestMessage;
    wrestlerTile->Populate(wearer);
}

// ---- In the player's list

void RuneTileScript_R39::RuneInventoryPopulate(
    const Ptr<RuneItem_R39>& rune, bool badgeState, Callback<> onClick, const Ref<RuneInventoryScreen_R39>& inventory, Seen seen)
{
    runeInventory = inventory;
    m_seen = std::move(seen);
    if (rune) Populate(rune, std::move(onClick), "", RuneTileMode::Inventory);
    Switch(newBadgeObj, badgeState && tileMode == RuneTileMode::Inventory);
}

void RuneTileScript_R39::OnFrame()
{
    if (tileMode != RuneTileMode::Inventory || !m_seen.frame || !RuneItem || !m_seen.isSeen || m_seen.isSeen(RuneItem)) return;
    if (IsInView(GetObject(), *m_seen.frame)) m_seen.setSeen(RuneItem);
}

void RuneTileScript_R39::UpdateSelectedStatus()
{
    const Ref<RuneInventoryScreen_R39> screen = tileMode == RuneTileMode::Inventory ? runeInventory : nullptr;
    const Ptr<BeltItem_R39> belt = screen ? screen->SelectedBelt() : nullptr;
    ShowMarks(screen && RuneItem && screen->IsSelectedRune(RuneItem->ID), screen && screen->IsMultipleSelect(),
        !belt || !RuneItem || RuneItem->IsCanEquipToBelt(belt) || RuneItem->IsAlreadyEquipToBelt(belt));
}

void RuneTileScript_R39::ToggleSelected(bool selected)
{
    if (tileMode == RuneTileMode::Inventory) Switch(selectedObj, selected);
}

void RuneTileScript_R39::ShowMarks(bool isSelected, bool isOneOfSeveral, bool isUsable)
{
    Switch(selectedObj, isSelected);
    Switch(selectedObjCheckGreen, isSelected && isOneOfSeveral);
    const bool isBuff = RuneItem && RuneItem->Type == RuneType::Buff;
    for (const Ref<SceneObject>& shade : overlayGroup) Switch(shade, isBuff && !isUsable);
    for (const Ref<SceneObject>& shade : overlayGroupSkillRune) Switch(shade, !isBuff && !isUsable);
    mainEffectTextureIcon->SetColor(isBuff || isUsable ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
}

// ---- A reward that brings one of several

static int PlaceOfStars(const List<int>& stars, bool isLast) { return stars.empty() ? 0 : isLast ? stars.back() : stars[0]; }

// It shows what is certain: the only rarity, set or effect, and from which to which stars.
void RuneTileScript_R39::PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick)
{
    RuneItem = nullptr;
    SetupRuneTileClickCallback(std::move(onClick));
    for (const Ref<SceneObject>& part :
        {equipedGroup, AwardInMailContainer, selectedObj, selectedObjCheckGreen, newBadgeObj, frameFxObject})
        Switch(part, false);
    Switch(levelText, false);
    SetAmountText("");
    const List<int>& stars = generator->Stars;
    const bool isOpen =
        stars.size() > 1 && generator->Rarities.size() > 1 && generator->SetIDs.size() > 1 && generator->PrimaryEffects.size() > 1;
    Switch(starText, stars.size() == 1);
    Write(starText, Grouped(PlaceOfStars(stars, true)));
    UpdateStarRandomText(stars.size() > 1 && !isOpen, PlaceOfStars(stars, false), PlaceOfStars(stars, true));

    if (generator->Rarities.size() > 1) ShowPicture(randomFrame, rarityBorderTexture);
    else ShowPicture(generator->Rarities.empty() ? "" : BorderOf(Parse(generator->Rarities[0], RuneRarity::Common)), rarityBorderTexture);
    if (generator->SetIDs.size() > 1) ShowPicture(isOpen ? nullptr : randomSetIcon, setTexture);
    else
        ShowPicture(
            generator->SetIDs.empty() ? "" : PictureOf(RuneSetDataManager_R39::Instance().GetData(generator->SetIDs[0])), setTexture);

    const Ptr<BuffRuneEffectData> effect =
        generator->PrimaryEffects.size() == 1 ? BuffRuneEffectDataManager_R39::Instance().GetData(generator->PrimaryEffects[0]) : nullptr;
    const Ptr<BeltSlotData> slot = BeltSlotDataManager_R39::Instance().GetData(std::to_string(generator->SlotID));
    const bool hasGround = effect && !effect->TextureBg.empty() && mainEffectTextureBg;
    ShowPicture(hasGround ? effect->TextureBg : "", mainEffectTextureBg);
    ShowPicture(hasGround ? effect->TextureIcon : effect ? effect->TextureFull : slot ? slot->Texture : "", mainEffectTextureIcon);
    const float size = effect ? 1 : 0.94f;
    mainEffectTextureIcon->GetTransform().SetLocalScale({size, size, 1});
}

void RuneTileScript_R39::UpdateStarRandomText(bool shown, int least, int most)
{
    Switch(starRandomTextContainer, shown);
    Write(starRandomTextMin, Grouped(least));
    Write(starRandomTextMax, Grouped(most));
}

// ---- Beside that

void RuneTileScript_R39::SetupRuneTileClickCallback(Callback<> onClick)
{
    onclickRuneTileCallback = std::move(onClick);
    const bool canTap = bool(onclickRuneTileCallback);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(canTap);
    if (uiButtonScale) uiButtonScale->SetComponentEnabled(canTap);
}

void RuneTileScript_R39::OnTapRuneItem()
{
    Switch(newBadgeObj, false);
    if (const Callback<> action = onclickRuneTileCallback) action();
    Switch(mBadgeRuneIndividual, false);
}
void RuneTileScript_R39::SetAmountText(const std::string& amount) { Write(amountText, amount); }
void RuneTileScript_R39::SetActiveMailIcons(bool shown) { Switch(AwardInMailContainer, shown); }
void RuneTileScript_R39::OnUpgradeSuccess() { Write(levelText, ZQXLocalization::Fill("!!R39_PLATE_LEVEL_TITLE", RuneItem->Level)); }

// ---- Its reveal: the stars count up, their light bursts, and the set's sign comes last

void RuneTileScript_R39::HideBursts()
{
    for (const Ref<SceneObject>& burst :
        {basicStarExplode, epicStarExplode, legendaryStarExplode, basicMainExplode, epicMainExplode, legendaryMainExplode})
        Switch(burst, false);
    Switch(numberFXGroup, false);
}

void RuneTileScript_R39::ResetAnimState()
{
    HideBursts();
    for (const Ref<UITweenController>& tween : numberTweenControllers) tween->ResetToBeginning();
    for (const Ref<Text>& text : textFXObjects) text->GetTransform().SetLocalScale({});
    if (setTexture) setTexture->GetTransform().SetLocalScale({});
}

void RuneTileScript_R39::PostNumberFxCallback()
{
    const RuneRarity rarity = RuneItem ? RuneItem->Rarity() : RuneRarity::Common;
    Switch(rarity == RuneRarity::Legendary ? legendaryStarExplode : rarity == RuneRarity::Epic ? epicStarExplode : basicStarExplode, true);
    if (setTexture) setTexture->GetTransform().SetLocalScale({1, 1, 1});
    PlayTween(SetReveal());
}

Ref<UITweenController> RuneTileScript_R39::SetReveal() const
{
    return RuneItem && RuneItem->data && RuneItem->data->SetData() ? setTextureRevealController : nullptr;
}

void RuneTileScript_R39::PlayRevealAnim(Callback<> done)
{
    if (!RuneItem || m_reveal.IsPlaying()) return;
    constexpr float kSeconds[] = {2.2f, 2.2f, 2.2f, 2.5f, 2.9f, 0}; // by rarity
    const RuneRarity rarity = RuneItem->Rarity();
    const int stars = RuneItem->data ? RuneItem->data->StarLvl() : 0;
    const Ref<UITweenController> numbers =
        stars >= 1 && stars <= numberTweenControllers.Count() ? numberTweenControllers[size_t(stars - 1)] : nullptr;
    Switch(numberFXGroup, bool(numbers));
    for (const Ref<Text>& text : textFXObjects) Write(text, Grouped(stars));
    PlayTween(numbers, Bind(this, &RuneTileScript_R39::PostNumberFxCallback));
    const bool isInMail = IsRevealed() && !isOneOfMany && RuneItem->IsSendToMailReward();
    m_reveal.Play(*this, {.tween = rarity == RuneRarity::Legendary ? legendaryRevealController
                                   : rarity == RuneRarity::Epic    ? epicRevealController
                                                                   : basicRevealController,
                             .seconds = kSeconds[size_t(rarity)],
                             .others = {numbers, SetReveal()},
                             .mail = isInMail ? AwardInMailContainer : nullptr,
                             .done = [tile = Ref(this), done] {
                                 if (tile && tile->setTexture) tile->setTexture->GetTransform().SetLocalScale({1, 1, 1});
                                 if (tile) tile->HideBursts();
                                 if (tile) Switch(tile->starText, tile->RuneItem && tile->RuneItem->Type == RuneType::Buff);
                                 if (done) done();
                             }});
}

#include "superstars/moves/MoveTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(MoveTileScript)
{
    FIELDS(CardType, MoveImage, MoveIcon, mAbilityIcon, MoveNumber, LockedGroup, MoveLockedText, MoveLevelObj, MoveLevelText,
        MaxLevelBannerObj, UpgradeAvailableGroup, clickSound)
    OPTIONAL_FIELDS(LevelupVfxTemplate, LevelupVfxRoot, CardFrame, MoveName, LockAchievedGroup, LockLearnedGroup, EquippedGroup,
        UnEquippedGroup, EquippedSlot, BattleReadyGroup, BattleCardSelectedGroup, NotAvailableGroup, HighlightObjs)
    BUTTONS(OnClickTile)
}

static LKResourceData& Resources() { return PlayerInfoScript::Resources(); }

// ---- Filling

void MoveTileScript::Populate(const Ptr<AbilityItem>& move, int slot)
{
    AItem = move;
    if (CardType != MoveCardType::DisplayOnly) Slot = slot;
    if (move && move->Form) LoadCardSprites(*move->Form);
    if (move && Wrestler) ShowCost(CostFor(*Wrestler, *move));
    RefreshOverlay();
}

int MoveTileScript::CostFor(const WrestlerItem& wrestler, const AbilityItem& move)
{
    const Ref<BoostController> boosts = BoostController::Instance();
    return boosts ? boosts->ApplyAbilityCostReduce(*wrestler.Form, move.Cost1()) : move.Cost1();
}

void MoveTileScript::Populate(const Ptr<AbilityData>& row, int slot)
{
    AData = row;
    if (CardType != MoveCardType::DisplayOnly) Slot = slot;
    if (row) LoadCardSprites(*row);
    RefreshOverlay();
}

void MoveTileScript::Populate(const Ptr<AbilityState>& battleMove, int slot)
{
    Ability = battleMove;
    if (CardType != MoveCardType::DisplayOnly) Slot = slot;
    if (CardType == MoveCardType::BattleCard && battleMove && battleMove->Item && battleMove->Item->Form) {
        LoadCardSprites(*battleMove->Item->Form);
        ShowCost(battleMove->GetLinkBasedCost());
    }
    RefreshOverlay();
}

void MoveTileScript::Clear(int slot)
{
    AItem = nullptr;
    AData = nullptr;
    Ability = nullptr;
    Slot = slot;
    RefreshOverlay();
}

void MoveTileScript::ShowCost(int cost)
{
    Switch(MoveNumber, true);
    Write(MoveNumber, Grouped(cost));
}

void MoveTileScript::LoadCardSprites(const AbilityData& row)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (const std::string icon = row.MoveCardIconTexture(); mAbilityIcon && !icon.empty())
        if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(icon)) mAbilityIcon->SetSprite(sprite);
    if (MoveImage && sprites) MoveImage->SetSprite(sprites->GetMoveCardFameSprite(row.CType()));
    const int color = int(row.CType()) - 1;
    if (CardFrame && sprites && color >= 0 && color < sprites->CardFrames.Count()) CardFrame->SetSprite(sprites->CardFrames[size_t(color)]);
    Write(MoveName, row.Name());
}

// ---- What lies over it

void MoveTileScript::RefreshOverlay()
{
    Switch(MoveLevelObj, false);
    if (CardType == MoveCardType::BattleCard) return RefreshBattleCard();
    for (const Ref<SceneObject>& part : {LockAchievedGroup, LockLearnedGroup}) Switch(part, false);
    for (const Ref<SceneObject>& part : HighlightObjs) Switch(part, false);
    switch (CardType) {
    case MoveCardType::Equip: RefreshEquip(); break;
    case MoveCardType::Innate: RefreshInnate(); break;
    case MoveCardType::DisplayOnly:
        Switch(UpgradeAvailableGroup, false);
        if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(false);
        if (AItem && Wrestler) ShowLevelMax(AItem->IsAtMaxLevel(*Wrestler));
        break;
    case MoveCardType::Manage:
        if (AItem) ShowLevel(true, AItem->AbilityLevel());
        break;
    case MoveCardType::PrepDisplay:
    case MoveCardType::BattleCard: break;
    }
}

void MoveTileScript::RefreshBattleCard()
{
    Switch(NotAvailableGroup, !Ability);
    Switch(BattleReadyGroup, Ability && Ability->CanBeUsed());
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    SetSelectedStatus(hud && hud->mSelectedSlot == Slot);
}

void MoveTileScript::SetSelectedStatus(bool selected) { Switch(BattleCardSelectedGroup, selected); }

void MoveTileScript::RefreshEquip()
{
    const int place = AItem && Wrestler ? Resources().GetEquipedSlotForCard(AItem, Wrestler) : -1;
    Write(EquippedSlot, place < 0 ? "" : Grouped(place + 1));
    Switch(EquippedGroup, place >= 0);
    Switch(UnEquippedGroup, place < 0 && Wrestler && Resources().GetAvailableSlot(Wrestler) < 0);
    Switch(LockAchievedGroup, AItem && Wrestler && !Wrestler->IsInnateCardUnlocked(*AItem));
    Switch(UpgradeAvailableGroup, false);
}

// A poster of his trains it; so do several lesser ones that can be swapped for such a poster.
void MoveTileScript::RefreshInnate()
{
    static constexpr int kSwappable = 3;
    const bool isUnlocked = AItem && Wrestler && Wrestler->IsInnateCardUnlocked(*AItem);
    const bool isAtMax = AItem && Wrestler && AItem->IsAtMaxLevel(*Wrestler);
    const Ptr<PosterData> poster = AItem ? FindPosterToSkillUpThisCard(*AItem) : nullptr;
    const bool canTrain = poster && (Resources().GetPosterCount(poster) >= 1 || FindLowPostersToSwap(*poster).Count() > kSwappable);
    ShowLevelMax(isAtMax);
    Switch(UpgradeAvailableGroup, canTrain && isUnlocked && !isAtMax);
    Switch(LockAchievedGroup, !isUnlocked);
    for (const Ref<SceneObject>& part : {EquippedGroup, UnEquippedGroup}) Switch(part, false);
}

void MoveTileScript::ShowLevel(bool shown, int level)
{
    if (!MoveLevelObj || !MoveLevelText) return;
    Switch(MoveLevelObj, shown);
    Write(MoveLevelText, Grouped(level));
}

void MoveTileScript::ShowLevelMax(bool shown) { Switch(MaxLevelBannerObj, shown); }

void MoveTileScript::ShowUpgradeReady(bool shown)
{
    if (CardType != MoveCardType::Equip) Switch(UpgradeAvailableGroup, shown);
}

void MoveTileScript::SetLockedGroup(bool locked)
{
    Switch(LockedGroup, locked);
    Switch(MoveIcon, !locked);
}

void MoveTileScript::SetLockedText(const std::string& text) { Write(MoveLockedText, text); }

// ---- Posters that train a move

Ptr<PosterData> MoveTileScript::FindPosterToSkillUpThisCard(const AbilityItem& move)
{
    const Ptr<WrestlerItem> current = Resources().GetCurrentWrestler();
    if (!current || !move.Form) return nullptr;
    for (const auto& [poster, count] : Resources().Posters) {
        const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (recruit && recruit->ID == current->Form->ID && poster->AbilityColor() == move.Form->CType()) return poster;
    }
    return nullptr;
}

List<Ptr<PosterData>> MoveTileScript::FindLowPostersToSwap(const PosterData& target)
{
    static constexpr int kSpare = 3;
    List<Ptr<PosterData>> found;
    for (const auto& [poster, count] : Resources().Posters)
        if (poster->GetPosterRarity() + 1 == target.GetPosterRarity() && count > kSpare) found.Add(poster);
    return found;
}

// ---- Use

void MoveTileScript::EquipCard(int slot)
{
    if (AItem) Resources().EquipCard(AItem, slot, Wrestler);
}

void MoveTileScript::UnequipCard(int slot)
{
    if (AItem) Resources().UnequipCard(AItem, slot, Wrestler);
}

void MoveTileScript::OnClickTile()
{
    if (const Ref<AudioSource> source = GetComponent<AudioSource>(); source && clickSound) source->PlayOneShot(clickSound);
    if (CardType == MoveCardType::PrepDisplay) return OnClickRefresh(this);
    if (!Ability) {
        PlayErrorSound();
        return;
    }
    if (CardType != MoveCardType::BattleCard) return;
    if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance()) hud->mSelectedSlot = Slot;
    const Ref<AbilityPopupController> popup = AbilityPopupController::Instance();
    if (!popup || !popup->IsShow()) return;
    popup->UpdateCardInfo(Slot);
    popup->RefreshOverlayForAll();
}

void MoveTileScript::OnPointerEnter(PointerEvent&) { OnPointerEnterCallback(this); }
void MoveTileScript::OnPointerExit(PointerEvent&) { OnPointerExitCallback(this); }

void MoveTileScript::StartLevelupVfx(int, int)
{
    const Ref<ParticleCanvasController>& canvas = ParticleCanvasController::Instance();
    if (!LevelupVfxTemplate || !LevelupVfxRoot) return;
    const Ref<SceneObject> effect = Instantiate(LevelupVfxTemplate, LevelupVfxRoot);
    effect->SetActive(true);
    if (!canvas) return;
    effect->SetParent(&canvas->GetObject());
    EngineExtensions::ChangeLayer(*effect, canvas->GetObject().GetLayer());
}

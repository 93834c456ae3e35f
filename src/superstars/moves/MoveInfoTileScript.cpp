#include "superstars/moves/MoveInfoTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/moves/MoveTileScript.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(MoveInfoTileScript)
{
    TEMPLATE("Prefabs/frontEnd_tile_move", "Prefabs/frontEnd_move_cell_preview");
    FIELDS(MoveName, MoveDesc, MoveCost, GemIcon, MoveCostObjs, GreyedOutOnLocked, MoveActiveColorGroup, GreyedOutOnUnlock, HideOnLocked,
        GreyedOutColor, MoveTileRoot, MoveTileTemplate)
    OPTIONAL_FIELDS(backgroundColor, mTorvoQuestBadge, clickSound, EquipOverride, MoveTileGreyedOutOnLocked, UpgradeProgress)
    BUTTONS(OnButtonClick)
}

void MoveInfoTileScript::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &MoveInfoTileScript::RefreshTorvoQuestBadgesUI);
}

void MoveInfoTileScript::MakeCard()
{
    if (moveTile || !MoveTileTemplate || !MoveTileRoot) return;
    const Ref<SceneObject> card = Instantiate(ZQXTemplateManager::FixPrefab(MoveTileTemplate), MoveTileRoot);
    moveTile = card->GetComponent<MoveTileScript>();
    if (!moveTile) return;
    moveTile->CardType = MoveCardType::Manage;
    for (const std::string& name : MoveTileGreyedOutOnLocked)
        if (const Ref<SceneObject> part = FindBelow(*card, name))
            if (const Ref<Graphic> graphic = part->GetComponent<Graphic>()) GreyedOutOnLocked.Add(graphic);
}

void MoveInfoTileScript::Populate(const Ptr<MoveTileCell>& newCell, bool showsUpgrade)
{
    showUpgradeReady = showsUpgrade;
    SetCell(newCell);
    RefreshTorvoQuestBadgesUI();
}

void MoveInfoTileScript::SetCell(const Ptr<MoveTileCell>& newCell)
{
    cell = newCell;
    MakeCard();
    if (moveTile && cell && cell->isPreview) { // only to be looked at
        moveTile->CardType = MoveCardType::DisplayOnly;
        if (const Ref<Button> button = moveTile->GetComponent<Button>()) button->SetComponentEnabled(false);
        if (const Ref<CanvasGroup> group = moveTile->GetComponent<CanvasGroup>()) group->SetCatchesTouches(false);
    }
    const bool isFree = !cell || !cell->ability || !cell->ability->Form;
    ShowProgress(!isFree && cell->unlocked ? cell->ability.get() : nullptr);
    Switch(moveTile, !isFree);
    if (!isFree) return Refresh();
    Write(MoveName, ZQXLocalization::Get("!!MOVES_FREE_PLACE"));
    if (MoveName) MoveName->SetColor({1, 1, 1, 1});
    Write(MoveDesc, ZQXLocalization::Get("!!MOVES_FREE_PLACE_WORDS"));
    for (const Ref<SceneObject>& part : MoveCostObjs) Switch(part, false);
    for (const Ref<SceneObject>& part : HideOnLocked) Switch(part, false);
}

Ptr<AbilityItem> MoveInfoTileScript::GetAbility() const { return cell ? cell->ability : nullptr; }

void MoveInfoTileScript::ShowProgress(const AbilityItem* move)
{
    if (!UpgradeProgress) return;
    Switch(UpgradeProgress->GetObject().GetParent(), bool(move));
    if (!move) return;
    const int steps = move->Form->MaxLevel() - 1;
    UpgradeProgress->SetFillAmount(steps > 0 ? float(move->StoredLevel() - 1) / float(steps) : 1);
}

static std::string NameWithLevel(const AbilityItem& move, int level)
{
    return move.Form->Name() + " " + ZQXLocalization::Get("!!LV") + " " + std::to_string(level);
}

void MoveInfoTileScript::Refresh()
{
    AbilityItem& move = *cell->ability;
    const AbilityData& row = *move.Form;
    cellUpdateRoutine.Stop();
    Write(MoveName, cell->unlocked ? NameWithLevel(move, move.AbilityLevel()) : row.Name());
    Write(MoveDesc, move.GetParsedDescription(/*ignoreBuffsForSecondEffect=*/true));

    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (moveTile) {
        moveTile->Wrestler = cell->wrestler;
        moveTile->AItem = cell->ability;
        moveTile->LoadCardSprites(row);
    }
    if (GemIcon && sprites) GemIcon->SetSprite(sprites->GetGemSprite(row.CType()));
    if (cell->unlocked) ShowUnlocked(move);
    else ShowLocked();
    Write(MoveCost, Grouped(move.Cost1()));
    for (const Ref<SceneObject>& part : MoveCostObjs) Switch(part, cell->unlocked);
    if (moveTile) {
        moveTile->SetLockedGroup(!cell->unlocked);
        moveTile->ShowLevel(cell->unlocked, move.AbilityLevel());
    }
    Switch(backgroundColor, cell->isPreview && cell->isSelected);
    if (cell->isPreview) ShowPreview(move);
    if (cell->unlocked && cell->showMaxLevel) cellUpdateRoutine = StartRoutine(AddMaxLevel());
}

static void Tint(const List<Ref<Graphic>>& graphics, const Color& color)
{
    for (const Ref<Graphic>& graphic : graphics)
        if (graphic) graphic->SetColor(color);
}

void MoveInfoTileScript::ShowUnlocked(const AbilityItem& move)
{
    const Ptr<WrestlerItem>& wrestler = cell->wrestler;
    const Color color = move.Form->GetGemColorForText();
    const bool isEquipped = EquipOverride || PlayerInfoScript::Resources().IsCardEquiped(cell->ability, wrestler);
    if (moveTile) {
        moveTile->ShowUpgradeReady(showUpgradeReady && wrestler && wrestler->IsMoveUpgradeAvailable(cell->ability));
        moveTile->ShowLevelMax(wrestler && move.IsAtMaxLevel(*wrestler));
    }
    Tint(GreyedOutOnLocked, {1, 1, 1, 1});
    if (MoveName) MoveName->SetColor(move.Form->GetNameColor());
    for (const Ref<SceneObject>& part : HideOnLocked) Switch(part, isEquipped && !cell->isPreview);
    Tint(MoveActiveColorGroup, color);
    if (!isEquipped) Tint(GreyedOutOnUnlock, GreyedOutColor);
}

void MoveInfoTileScript::ShowLocked()
{
    const int stars = cell->ability_unlock_level;
    if (moveTile) {
        moveTile->SetLockedText(stars > MiscParams::Instance().WrestlerRarityMax
                                    ? ""
                                    : ZQXLocalization::FillTag("!!MOVE_LOCKED_OLD", "<rarity>", std::to_string(stars)));
        moveTile->ShowUpgradeReady(false);
        moveTile->ShowLevelMax(false);
    }
    Tint(GreyedOutOnLocked, GreyedOutColor);
    if (MoveName) MoveName->SetColor(GreyedOutColor);
    for (const Ref<SceneObject>& part : HideOnLocked) Switch(part, false);
}

// What it will be at its highest level.
void MoveInfoTileScript::ShowPreview(AbilityItem& move)
{
    if (!cell->wrestler) return;
    const int highest = AbilityItem::GetAbilityLevelCap(*cell->wrestler);
    if (!cell->highlightColor.empty()) {
        Write(MoveDesc, move.GetParsedDescription(highest, cell->highlightColor));
        Write(MoveName, NameWithLevel(move, highest));
    }
    if (!moveTile) return;
    moveTile->ShowLevel(true, highest);
    moveTile->ShowLevelMax(true);
}

// On a line of its own; one frame later the name has its lines.
Routine MoveInfoTileScript::AddMaxLevel()
{
    const int highest = cell->ability->AbilityMaxLevel(*cell->wrestler);
    co_await NextFrame();
    if (!MoveName) co_return;
    const std::string text = ZQXLocalization::FillTag("!!MOVE_MAX_LEVEL", "<max_level>", std::to_string(highest));
    MoveName->SetText(MoveName->GetText() + (MoveName->GetLineCount() <= 1 ? "\n" : "") + text);
}

void MoveInfoTileScript::OnButtonClick()
{
    if (const Ref<AudioSource> source = GetComponent<AudioSource>(); source && clickSound) source->PlayOneShot(clickSound);
    if (cell) cell->OnClick();
}

void MoveInfoTileScript::RefreshTorvoQuestBadgesUI()
{
    const bool isFree = cell && (!cell->ability || !cell->ability->Form);
    if (mTorvoQuestBadge.TorvoBadge && PlayerInfoScript::Instance()->HasTorvoQuest())
        mTorvoQuestBadge.Populate(!cell || (cell->unlocked && !isFree));
}

DESCRIBE(MoveInfoSectionScript)
{
    TEMPLATE("Prefabs/frontEnd_tile_move_section");
    FIELDS(sectionName)
}

void MoveInfoSectionScript::Populate(const MoveTileSection& section) { Write(sectionName, section.sectionName); }

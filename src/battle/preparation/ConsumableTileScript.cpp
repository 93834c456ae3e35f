#include "battle/preparation/ConsumableTileScript.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/ConsumablesUseController.h"
#include "battle/hud/HudParts.h"
#include "battle/preparation/ConsumablesSlotController.h"
#include "battle/rules/ConsumableData.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ConsumableTileScript)
{
    FIELDS(icon, amountText, warningIcon, emptyGroup, greyGroup, ShatterFX, selectedTween, unselectedTween, useTween, QuickPulseTween)
    OPTIONAL_FIELDS(nameText, effectText)
    BUTTONS(OnClick)
}

static int UsesLeft(int slot)
{
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(slot);
    return info ? info->count : 0;
}

void ConsumableTileScript::Populate(const Ptr<ConsumableData>& row, ConsumableTileMode mode, int slot)
{
    Consumable = row;
    m_mode = mode;
    m_slot = slot;
    const bool isInBattle = mode == ConsumableTileMode::BattleHud || mode == ConsumableTileMode::Battle;
    EquipAmount = !row ? 0 : isInBattle ? UsesLeft(slot) : int(PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID));
    Switch(emptyGroup, !row);
    Switch(icon, bool(row));
    Switch(greyGroup, row && mode == ConsumableTileMode::BattleHud && EquipAmount == 0);
    Switch(warningIcon, row && !row->IsUseful());
    Write(amountText, row ? Grouped(EquipAmount) : "");
    const Ptr<CurrencyData> currency = row ? row->ConsumableCurrency() : nullptr;
    if (currency) currency->LoadTextureToImage(icon);
    if (nameText) nameText->SetText(currency ? currency->CurrencyName() : "");
    if (effectText) effectText->SetText(row ? row->Description() : "");
}

void ConsumableTileScript::RefreshIconState()
{
    if (m_mode != ConsumableTileMode::Battle && m_mode != ConsumableTileMode::EquipSlot) return;
    const bool isSelected = SelectedTile == this;
    PlayTween(isSelected ? selectedTween : unselectedTween);
    Switch(greyGroup, !isSelected);
}

void ConsumableTileScript::PlayUseAnimation() { PlayTween(useTween); }

void ConsumableTileScript::OnClick()
{
    if (const Ref<ConsumablesSlotController> screen = UIManager::Instance()->TryGetScreen<ConsumablesSlotController>()) {
        if (m_mode == ConsumableTileMode::EquipSlot) return screen->PickPlace(m_slot);
        if (m_mode == ConsumableTileMode::PrepInventory && Consumable) return screen->PickOwned(Consumable->ID);
    }
    if (m_mode != ConsumableTileMode::Battle) return;
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (LKGame_R50::Instance() && LKGame_R50::Instance()->isAutoPlay) {
        if (hud && hud->autoplayUI) hud->autoplayUI->Shake();
        return;
    }
    SelectedTile = this;
    SelectedSlot = m_slot;
    if (const Ref<ConsumablesUseController> screen = UIManager::Instance()->TryGetScreen<ConsumablesUseController>()) {
        screen->RefreshAllIconStatus();
        screen->UpdateSelectedDescription();
    }
}

#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleReports.h"
#include "battle/hud/ConsumablesUseController.h"
#include "battle/hud/HudParts.h"
#include "battle/preparation/ConsumableTileScript.h"
#include "battle/rules/ConsumableData.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleRequests.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "superstars/model/SuperstarRequests.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Hud = BattleHudControllerUI_R50;

static const StepPresenters s_steps({{Steps::TriggerUseConsumable,
    [](Hud& hud, const std::string& data, Completion<> done) { hud.OnTriggerUseComsumable(data, std::move(done)); }}});

// ---- The slots on the display

void Hud::PopulateConsumableSlotsOnHud()
{
    const bool isOffered = !PlayerInfoScript::State().IsPVP && TutorialController::IsFTUEComplete();
    Switch(consumButton, isOffered);
    if (!isOffered) return;
    Switch(consumEmptyPrompt, false);
    for (int slot = 0; slot < int(std::size(mConsumableTiles)); ++slot) {
        Ref<ConsumableTileScript>& tile = mConsumableTiles[slot];
        const Ref<SceneObject> parent = At(consumTileParents, slot);
        const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(slot);
        Switch(parent, bool(info)); // there is no room for places that are free
        if (!tile && parent && consumTileTemplate)
            tile = EngineExtensions::InstantiateAsChild(parent, consumTileTemplate)->GetComponent<ConsumableTileScript>();
        if (tile)
            tile->Populate(
                info ? ConsumableDataManager::Instance().GetData(info->consumableId) : nullptr, ConsumableTileMode::BattleHud, slot);
    }
}

void Hud::OnClickConsumables()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return;
    if (game->isAutoPlay && autoplayUI) return autoplayUI->Shake();
    if (game->mGameState != GameState::P1Turn) return;
    FadeOutWrestlerFight();
    UIManager::Instance()->QueuePush("battle_consumable_use");
}

// ---- The player uses one. The game server takes it from what he owns, then the battle server plays it.

void Hud::UseConsumablePopup(int slot)
{
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(slot);
    const Ptr<ConsumableData> row = info ? ConsumableDataManager::Instance().GetData(info->consumableId) : nullptr;
    if (!row) return;
    mSelectedConsumableSlot = slot;
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID) < 1 || info->count < 1) {
        const Ptr<CurrencyData> currency = row->ConsumableCurrency();
        const std::string name = currency ? currency->CurrencyName() : "";
        auto say = [&](const char* key) { return ReplaceAll(ZQXLocalization::Get(key), "<item_name>", name); };
        if (popup) popup->ShowMessage(say("!!CONSUMABLE_EXHAUSTED_TITLE"), say("!!CONSUMABLE_EXHAUSTED_BODY"));
        return;
    }
    ConsumableData::UsefulReason reason;
    if (row->IsUseful(PlayerInfoScript::State(), reason)) return UseCurrentComsumable();
    if (popup) popup->ShowMessage(row->GetUselessTitleLocStr(), ConsumableData::GetUsefulReasonLocString(reason));
}

void Hud::UseCurrentComsumable()
{
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(mSelectedConsumableSlot);
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!info || !game || game->isUsingProp) return;
    if (const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance()) connection->UnlockInput(false);
    game->isUsingProp = true; // auto-play waits, and so does the next one
    const Ptr<TFServerOp> request = Multiplayer::UseConsumable(info->consumableId, Multiplayer::CheckPurse);
    request->IfLost(Bind(this, [](Hud&, bool) {
        if (LKGame_R50::Instance()) LKGame_R50::Instance()->isUsingProp = false;
    }));
    Multiplayer::ExecuteWithBlocking(
        request, Bind(this, [](Hud& self, ICMPMessageType type) { return self.UseConsumableCallback(int(type)); }));
}

bool Hud::UseConsumableCallback(int messageType)
{
    if (!ICMultiplayer::IsRefused(ICMPMessageType(messageType)))
        SendEventMessage(UserActions::UseConsumable, std::to_string(mSelectedConsumableSlot));
    else if (const Ref<LKGame_R50> game = LKGame_R50::Instance()) game->isUsingProp = false;
    return true;
}

// ---- The battle server plays it

void Hud::OnTriggerUseComsumable(const std::string& data, Completion<> done)
{
    int slot = 0;
    if (TryParseNumber(data, slot)) OnTriggerUseComsumable(slot, std::move(done));
    else done();
}

void Hud::OnTriggerUseComsumable(int slot, Completion<> done)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!ConsumableIn(slot)) return done();
    mSelectedConsumableSlot = slot;
    game->Teams[0].ReduceConsumableCount(slot, 1);
    StartRoutine(TriggerUseConsumableCo(slot, std::move(done)));
    LKAnalyticsManager::AddBattleConsumableUsed(slot);
    game->wasUseProps = true;
    game->isUsingProp = false;
}

Routine Hud::TriggerUseConsumableCo(int slot, Completion<> done)
{
    isConsumable = true;
    if (const Ref<LKGame_R50> game = LKGame_R50::Instance()) game->currentAbilityState = ConsumableIn(slot)->abilityState;
    co_await TriggerConsumableUseAnim(slot, std::move(done));
    TriggerAbilitySequence(true, nullptr);
}

Routine Hud::TriggerConsumableUseAnim(int slot, Completion<> done)
{
    const Ref<ConsumablesUseController> screen = UIManager::Instance()->TryGetScreen<ConsumablesUseController>();
    if (screen) co_await screen->PlayUseAnimation(slot, std::move(done));
    else done();
}

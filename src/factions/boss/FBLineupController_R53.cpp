#include "factions/boss/FBLineupController_R53.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/FactionEvents.h"
#include "pvp/HealModalsScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBLineupController_R53)
{
    TEMPLATE("Prefabs/fb_lineup");
    FIELDS(bossInfo, lineupSlots, manageWidget, saveButtonLook)
    BUTTONS(OnClickAutoFill, OnClickSaveLineup, OnClickManage, OnClickReplace, OnClickTakeOut, OnClickCloseWidget)
}

void FBLineupController_R53::Setup()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    bossItem = events ? events->GetHighestLevelBoss() : nullptr;
    bossInfo->Populate(bossItem);
    for (int place = 0; place < lineupSlots.Count(); ++place) lineupSlots[size_t(place)]->Init(place, this);
    UpdateSaveButton();
}

Routine FBLineupController_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    closeScreenCallback = info ? info->TryGet<Callback<>>("close_callback") : nullptr;
    OnClickCloseWidget();
    return UIScreen::PushRoutine(std::move(info));
}

void FBLineupController_R53::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetLineupData, [](FBLineupController_R53& self) {
        for (const Ref<FBLineupSlot_R53>& slot : self.lineupSlots) slot->SetupWrestler();
    });
    Follow(this, FBLineupManager_R53::Instance()->OnSSUnlockedFromLobby, &FBLineupController_R53::UpdateSlotUI);
}

void FBLineupController_R53::OnFocus()
{
    UIScreen::OnFocus();
    UpdateSlotUI();
}

void FBLineupController_R53::UpdateSlotUI()
{
    for (const Ref<FBLineupSlot_R53>& slot : lineupSlots) slot->UpdateWreslter();
}

GenderType FBLineupController_R53::GetBossGender() const
{
    const Ptr<WrestlerItem> body = bossItem ? bossItem->BaseWrestlerItem() : nullptr;
    const Ptr<SSGroupData> group = body ? body->Form->SSGroup() : nullptr;
    return group ? group->Gender() : GenderType::Universal;
}

// ---- Saving

bool FBLineupController_R53::ableToSave() const
{
    return !lineupSlots.Any([](const Ref<FBLineupSlot_R53>& slot) { return slot->slotState == FBLineupSlot_R53::State::NotSet; });
}
void FBLineupController_R53::UpdateSaveButton() { saveButtonLook->SetAlpha(ableToSave() ? 1 : 0.7f); }

void FBLineupController_R53::OnClickSaveLineup()
{
    if (IsClosing()) return;
    for (const Ref<FBLineupSlot_R53>& slot : lineupSlots)
        if (slot->slotState == FBLineupSlot_R53::State::NotSet) return Toast("!!BOSS_LINEUP_MISSING", slot->StyleName());
    FBLineupManager_R53& lineup = *FBLineupManager_R53::Instance();
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers) superstar->InFactionBossLineup = false;
    for (const Ref<FBLineupSlot_R53>& slot : lineupSlots) lineup.SetLineup(slot->wrestlerItem, slot->subClass);
    lineup.SaveLineup();
    ICMultiplayerEvent::OnGetLineupData();
    CloseScreen();
}

void FBLineupController_R53::OnClickAutoFill()
{
    HealModalsScript::Team hurt;
    for (const Ref<FBLineupSlot_R53>& slot : lineupSlots) slot->AutoFill(hurt);
    if (hurt.empty()) return;
    HealModalsScript::HealFirst(hurt, /*isFightCard=*/true, Bind(this, [hurt](FBLineupController_R53& self) { // one question for all
        for (const Ref<FBLineupSlot_R53>& slot : self.lineupSlots)
            for (const Ptr<WrestlerItem>& healed : hurt)
                if (healed->GetSSSubClass() == slot->subClass) slot->Place(healed);
    }));
}

// ---- What to do with a superstar

void FBLineupController_R53::ShowManagetWidget(const Ref<FBLineupSlot_R53>& slot)
{
    selectSlot = slot;
    Switch(manageWidget, true);
}
void FBLineupController_R53::OnClickCloseWidget() { Switch(manageWidget, false); }

void FBLineupController_R53::OnClickManage()
{
    OnClickCloseWidget();
    FBLobbyUI_R53::Enter("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", selectSlot->wrestlerItem}}));
    if (const Ref<GlobalBGScreenFadeController> ground = GlobalBGScreenFadeController::Instance())
        ground->DarkenPanel(nullptr, 0.5f, /*isVipBackground=*/false);
}
void FBLineupController_R53::OnClickReplace()
{
    OnClickCloseWidget();
    selectSlot->SelectWrestler();
}

// At once: he is free for other matches.
void FBLineupController_R53::OnClickTakeOut()
{
    OnClickCloseWidget();
    FBLineupManager_R53& lineup = *FBLineupManager_R53::Instance();
    if (const Ptr<WrestlerItem> saved = lineup.GetWrestlerBySubClass(selectSlot->subClass)) lineup.RemoveSSFromLineup(saved);
    selectSlot->Clear();
}

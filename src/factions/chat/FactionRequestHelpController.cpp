#include "factions/chat/FactionRequestHelpController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "factions/chat/HealHelp.h"
#include "factions/members/AllianceManager.h"
#include "net/Multiplayer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionRequestHelpController) { FIELDS(grid, tileTemplate, mPIPAvailability) }

Routine FactionRequestHelpController::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    co_await UIScreen::PushRoutine(info);
}

// The best first. Once nobody needs help the screen goes.
void FactionRequestHelpController::Populate()
{
    const int most = MiscParams::Instance().HealRequestSlotCount;
    Write(mPIPAvailability,
        ReplaceAll(ZQXLocalization::FillTag("!!FACTION_HELP_AVAILABILITY", "<available>", Grouped(HealHelp::CountFreePlaces())), "<max>",
            Grouped(most)));
    mSSList.clear();
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (HealHelp::CanAskFor(*superstar)) mSSList.Add(superstar);
    StableSort(mSSList, [](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return a->Talent() > b->Talent(); });
    Empty(grid);
    for (const Ptr<WrestlerItem>& superstar : mSSList) {
        const Ref<WrestlerTileScript> tile = Instantiate(tileTemplate, grid)->GetComponent<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::RosterInventory;
        tile->Populate(superstar);
        tile->OnClickCallback = Bind(this, &FactionRequestHelpController::OnPortraitClicked);
    }
    if (!mSSList.empty()) return;
    CloseScreen();
    InputLock::StopButtonLock();
}

void FactionRequestHelpController::ManagedUpdate()
{
    if (!IsClosing() && mSSList.Any([](const Ptr<WrestlerItem>& superstar) { return !superstar->IsInjured(); })) Populate();
}

void FactionRequestHelpController::OnPortraitClicked(const Ref<WrestlerTileScript>& tile)
{
    PlaySound("Sounds/Click");
    Multiplayer::SendHealRequest(*tile->Wrestler, Bind(this, &FactionRequestHelpController::OnSendHealRequestCallback));
}

void FactionRequestHelpController::OnSendHealRequestCallback(bool success, const Value&)
{
    if (!success) return;
    AllianceManager::Instance()->UpdateHealRequestData(Bind(this,
                                                           [](FactionRequestHelpController& self, bool isKnown, const Value&) {
                                                               if (isKnown && !self.IsClosing()) self.Populate();
                                                               self.EndLesson();
                                                           }),
        /*block=*/true);
}

// Whoever has asked has learned it.
void FactionRequestHelpController::EndLesson()
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (!lessons) return;
    if (TutorialController::IsTeaching() && !IsClosing()) {
        CloseScreen();
        InputLock::StopButtonLock();
    }
    if (!lessons->IsBlockComplete("FactionHeal")) lessons->CompleteBlock("FactionHeal");
}

Ref<SceneObject> FactionRequestHelpController::GetInjuredSS(int index)
{
    if (index < 0 || index >= mSSList.Count() || index >= grid->ChildCount()) return nullptr;
    tut_ss_id = mSSList[size_t(index)]->Form->ID;
    return &grid->GetChild(index);
}
bool FactionRequestHelpController::IsTUT_SS_StillInjured() const
{
    return tut_ss_id.empty() || mSSList.Any([this](const Ptr<WrestlerItem>& superstar) { return superstar->Form->ID == tut_ss_id; });
}

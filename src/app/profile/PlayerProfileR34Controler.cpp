#include "app/profile/PlayerProfileR34Controler.h"

#include "app/home/BottomMenuController.h"
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "events/mail/MailMessageController_R34.h"
#include "events/mail/MailRewardController_R34.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/VersusRequests.h"
#include "social/InAppMessageManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"

static const ScreenFacts s_facts("frontEnd_player_profile_r34", {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(PlayerProfileR34Controler)
{
    TEMPLATE("Prefabs/frontEnd_player_profile_r34");
    FIELDS(profileController, inventoryController, mailMessageController, mailRewardController, tabManager)
    BUTTONS(OnClickProfile, OnClickInventory, OnClickMailMessage, OnClickMailReward)
}

Routine PlayerProfileR34Controler::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) tab = info->TryGet<std::string>("tab");
    const Tab asked = Parse<Tab>(tab).value_or(Tab::profile);
    tabManager->SetDefaultOnTab(int(asked));
    OpenTab(asked);
    co_await UIScreen::PushRoutine(info);
}

void PlayerProfileR34Controler::CloseScreen()
{
    UnfollowCounts();
    m_chosen.reset();
    inventoryController->Disable();
    mailMessageController->Disable();
    profileController->Disable();
    mailRewardController->Disable();
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->ShowBottomMenuButtons();
    UIScreen::CloseScreen();
}

void PlayerProfileR34Controler::OnFocus()
{
    FollowCounts();
    inventoryController->OnFocusR34();
    mailMessageController->OnFocusR34();
    profileController->OnFocusR34();
    mailRewardController->OnFocusR34();
    UIScreen::OnFocus();
}

void PlayerProfileR34Controler::OnLostFocus()
{
    UnfollowCounts();
    inventoryController->OnLostFocusR34();
    mailMessageController->OnLostFocusR34();
    profileController->OnLostFocusR34();
    mailRewardController->OnLostFocusR34();
    UIScreen::OnLostFocus();
}

// ---- Tabs

void PlayerProfileR34Controler::OpenTab(Tab chosen)
{
    switch (chosen) {
    case Tab::profile: return OnClickProfile();
    case Tab::inventory: return OnClickInventory();
    case Tab::message: return OnClickMailMessage();
    case Tab::reward: return OnClickMailReward();
    }
}

// Marks it in the strip, and switches off the others.
void PlayerProfileR34Controler::Choose(Tab chosen)
{
    m_chosen = chosen;
    tabManager->switchTabButtons(int(chosen), /*suppressEvent=*/true);
    if (chosen != Tab::profile) profileController->Disable();
    if (chosen != Tab::inventory) inventoryController->Disable();
    if (chosen != Tab::message) mailMessageController->Disable();
    if (chosen != Tab::reward) mailRewardController->Disable();
}

// The tab opens also when the server refuses or stays silent, unless the player has gone elsewhere by then.
void PlayerProfileR34Controler::WithPVPData(void (PlayerProfileR34Controler::*show)())
{
    if (ICMultiplayer::LastTournamentPlayerData()) return (this->*show)();
    const auto showIfStillChosen = [show, chosen = m_chosen](PlayerProfileR34Controler& self, bool, const Value&) {
        if (self.m_chosen == chosen && Ref(&self)) (self.*show)();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetVersusTourneyDataAll(Bind(this, showIfStillChosen))->AlsoIfLost());
}

void PlayerProfileR34Controler::OnClickProfile()
{
    Choose(Tab::profile);
    WithPVPData(&PlayerProfileR34Controler::ShowProfile);
}

void PlayerProfileR34Controler::ShowProfile()
{
    const std::string& id = PlayerInfoScript::Player().ID;
    AllianceManager& factions = *AllianceManager::Instance();
    profileController->OnProfileTabOpen(factions.GetAllianceUserData(id), factions.PlayerAlliance, /*invited=*/false, id);
    profileController->GetObject().SetActive(true);
}

void PlayerProfileR34Controler::OnClickInventory()
{
    Choose(Tab::inventory);
    inventoryController->OnInventoryTabOpen();
}

void PlayerProfileR34Controler::OnClickMailMessage()
{
    Choose(Tab::message);
    mailMessageController->GetObject().SetActive(true);
    mailMessageController->Setup();
    InAppMessageManager::Instance()->TriggerMessage("MESSAGE");
}

void PlayerProfileR34Controler::OnClickMailReward()
{
    Choose(Tab::reward);
    WithPVPData(&PlayerProfileR34Controler::ShowRewards);
}

void PlayerProfileR34Controler::ShowRewards()
{
    mailRewardController->GetObject().SetActive(true);
    mailRewardController->Setup();
}

// ---- What waits in them

template <PlayerProfileR34Controler::Tab counted>
void PlayerProfileR34Controler::ShowCount(int count)
{
    tabManager->SetStackCount(int(counted), std::max(count, 0), false);
}

void PlayerProfileR34Controler::FollowCounts()
{
    UnfollowCounts();
    StackCountManager& counts = *StackCountManager::Instance();
    counts.SubscribeToChanged(StackCountType::Stack_Inventory, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::inventory>));
    counts.SubscribeToChanged(StackCountType::Stack_MailMessages, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::message>));
    counts.SubscribeToChanged(StackCountType::Stack_MailRewards, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::reward>));
}

void PlayerProfileR34Controler::UnfollowCounts()
{
    StackCountManager& counts = *StackCountManager::Instance();
    counts.UnsubscribeFromChanged(StackCountType::Stack_Inventory, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::inventory>));
    counts.UnsubscribeFromChanged(StackCountType::Stack_MailMessages, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::message>));
    counts.UnsubscribeFromChanged(StackCountType::Stack_MailRewards, Bind(this, &PlayerProfileR34Controler::ShowCount<Tab::reward>));
}

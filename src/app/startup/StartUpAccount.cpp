// The steps of the start that concern the client's version and the player's account.

#include "app/profile/PlayerRequests.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPhase.h"
#include "app/startup/StartUpReports.h"
#include "campaign/CampaignRequests.h"
#include "engine/system/Preferences.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"

using Flag = SpindleStartUpScene::LoadingState;

Routine SpindleStartUpScene::CheckGameVersion()
{
    LKAnalyticsManager::ReportStartupTime("START_VERSION_CHECK");
    const StartUpPhase phase("CheckGameVersionDone");
    const bool needsUpdate = co_await sessionManager->CheckGameVersion();
    phase.Done();
    if (!needsUpdate) SetLoadingState(Flag::CheckGameVersionDone, true);
}

Routine SpindleStartUpScene::PreAuth()
{
    const StartUpPhase phase("PreAuth");
    const Ptr<SpindleResponseData> reply = co_await sessionManager->PreAuth();
    phase.Done(reply->DataSize());
    SetLoadingState(Flag::PreAuthDone, true);
    SetSubState(AsyncState::Login);
}

Routine SpindleStartUpScene::Login()
{
    const StartUpPhase phase("Login");
    const Ptr<SpindleResponseData> reply = co_await sessionManager->Login();
    phase.Done(reply->DataSize());
    Preferences::SetText(StartUpKeys::kUserId, sessionManager->ThePlayer->playerId);
    SetLoadingState(Flag::LoginDone, true);
    SetSubState(AsyncState::GetGameData);
}

Routine SpindleStartUpScene::WaitForLogin()
{
    while (!HasAll(Flag::LoginDone)) co_await NextFrame();
}

Routine SpindleStartUpScene::SendDeviceToken()
{
    co_await WaitForLogin();
    sessionManager->SetDeviceToken(AnalyticsPackage::GetDeviceToken()).Catch([](const std::exception&) {}); // nobody needs the answer
}

// ---- The player's data

Routine SpindleStartUpScene::GetGameData()
{
    co_await sessionManager->GetGameData();
    SetLoadingState(Flag::GetGameDataDone, true);
}

using MakeRequest = UnsentRequest (*)(MessageCallback);
static void Insist(MakeRequest make);

static Routine InsistLater(MakeRequest make)
{
    co_await RealSeconds(3);
    Insist(make);
}

// Screens wait for what these bring, so one that is lost, or has met a broken server, goes out again.
static void Insist(MakeRequest make)
{
    const auto again = [make](bool) {
        if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->StartRoutine(InsistLater(make));
    };
    const auto check = [again](bool isGood, const Value& messages) {
        if (!isGood && !messages) again(true); // a refusal would have come as a message
    };
    make(check)->IfLost(again)->Execute();
}

Routine SpindleStartUpScene::GetUserData()
{
    co_await sessionManager->GetUserData();
    SetLoadingState(Flag::GetUserDataDone, true);
    // The handlers of these replies clear the ShouldWaitFor flags.
    for (const MakeRequest request :
        {&Multiplayer::GetPlayerProfile, &Multiplayer::GetWrestlers, &Multiplayer::GetPVEProgress, &Multiplayer::GetPerkR43})
        Insist(request);
}

Routine SpindleStartUpScene::GetServerSettings()
{
    co_await sessionManager->GetServerSettings();
    SetLoadingState(Flag::GetServerSettingsDone, true);
}

// Replies that came before the new tables may have been applied to the old ones. The next scene waits for the new replies.
void SpindleStartUpScene::AskForPlayerDataAgain()
{
    if (HasAll(Flag::GetGameDataDone)) {
        sessionManager->IsPlayerDataInitDone = false;
        SetLoadingState(Flag::GetGameDataDone, false);
        RunStep(GetGameData());
    }
    if (HasAll(Flag::GetUserDataDone)) {
        sessionManager->IsUserDataProcessDone = false;
        SetLoadingState(Flag::GetUserDataDone, false);
        RunStep(GetUserData());
    }
    if (HasAll(Flag::GetServerSettingsDone)) {
        SetLoadingState(Flag::GetServerSettingsDone, false);
        RunStep(GetServerSettings());
    }
}

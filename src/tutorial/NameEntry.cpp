// TutorialController: how a new player gets a name.
#include "tutorial/steps/NameEntry.h"
#include "analytics/LKAnalyticsManager.h"
#include "analytics/PrimerManager.h"
#include "analytics/TrackUIData_R49.h"
#include "app/assets/ZQXLODManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/SceneFlowManager.h"
#include "core/ZQXLocalization.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "gacha/opening/GachaSequenceController.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialReports.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/ScreenReports.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int MAX_NAME_LENGTH = 15;
static std::string s_sent;            // the name that the server looks at
static bool s_hidesBackstage = false; // a slow device draws nothing behind the popup

// ---- What lies behind it

static void ShowBackground(bool shows)
{
    Switch(TopMenuController::Instance(), shows);
    Switch(BottomMenuController::Instance(), shows);
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) Switch(room->GachaRoomMesh, shows);
}

void NameEntry::ShowWhatWasHidden()
{
    if (std::exchange(s_hidesBackstage, false)) ShowBackground(true);
}

// ---- The popup

static void Report(const std::string& name, const std::string& outcome)
{
    LKAnalyticsManager::TrackUI({.screenId = "Pop_SetName",
                                    .screenName = "PopupTheNewestManager",
                                    .screenType = "pop-up",
                                    .category = "ftue",
                                    .subCategory = "new_player_name",
                                    .interactionType = "tap",
                                    .interactionObject = "continue_button",
                                    .interactionObjectCategory = name,
                                    .screenContent = outcome,
                                    .flowName = "account_recovery"},
        true);
}

static void SendName()
{
    const Ref<SimplePopupController>& popup = SimplePopupController::Instance();
    const std::string name(Trim(popup->GetInputValue())); // keyboards add a space after each word
    const auto warn = [&](const std::string& text) { popup->UpdateInputNameWarning(text); };
    if (ProfanityFilterDataManager::Instance().ContainsProfanity(name)) {
        const std::string text = ZQXLocalization::Get("!!ERR_INVALID_NAME_TITLE");
        Report(name, text);
        return warn(text);
    }
    if (name.empty()) return warn(ZQXLocalization::Get("!!ERR_EMPTY_NAME_BODY"));
    if (TextLength(name) > MAX_NAME_LENGTH)
        return warn(ZQXLocalization::Get("!!ERR_TOO_LONG_NAME_BODY_START") + " " + std::to_string(MAX_NAME_LENGTH) +
                    ZQXLocalization::Get("!!ERR_TOO_LONG_NAME_BODY_END"));
    s_sent = name;
    const auto lost = [](bool) {
        SimplePopupController::Instance()->UpdateInputNameWarning(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), s_sent);
    };
    Multiplayer::ExecuteWithBlocking(
        ICMPMessageType::UNIQUE_PLAYERNAME_CHECK, Multiplayer::CheckAndSetUniquePlayerName(name, MAX_NAME_LENGTH)->IfLost(lost));
}

void TutorialController::ShowNameEntry()
{
    SimplePopupController& popup = *SimplePopupController::Instance();
    if (ZQXLODManager::IsLowEndDevice() && SceneFlowManager::InFrontEnd()) {
        s_hidesBackstage = true;
        ShowBackground(false);
    }
    popup.ShowInputNoCancel(ZQXLocalization::Get("!!R492_TUT_NAME_ENTRY_TITLE"), SendName, SimplePopupController::PopupPriority::Normal,
        ZQXLocalization::Get("!!CONTINUE"), {}, SimplePopupController::InputFieldConfig{.characterLimit = MAX_NAME_LENGTH});
    Write(popup.NameInputText, ZQXLocalization::Get("!!NAME_ENTRY_HINT"));
    popup.ShowTosText(ZQXLocalization::Get("!!R493_TOAST_TERM_OF_SERVICE"));
}

// ---- The answer

// Once, whatever the player says to the question in between.
static void GoOn()
{
    if (const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance())
        guide->CallModularFTUEAction(ModularFTUEAction::onButtonTap, "BTN_NAMEINPUT_OKAY");
}

void TutorialController::ProcessUniqueName(int messageType, const std::string& suggestion)
{
    SimplePopupController& popup = *SimplePopupController::Instance();
    const int code = ICMultiplayer::CodeOf(ICMPMessageType(messageType));
    if (code == 0) {
        LKPlayerData& player = PlayerInfoScript::Player();
        player.Name = player.MultiplayerPlayerName = s_sent;
        LKAnalyticsManager::SetProperty("player_name", s_sent);
        Report(s_sent, "success");
        if (const Ref<R34TopMenuManager>& bar = R34TopMenuManager::Instance()) bar->PopulatePlayerInfo();
        popup.HideTosText();
        popup.ClosePopupAfterSetupNameSuccess();
        NameEntry::ShowWhatWasHidden();
        LKAnalyticsManager::TrackTermOfUseAcceptance();
        return PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::TermsOfService, &GoOn);
    }
    constexpr int kTaken = -36, kProfane = -44, kTakenButSimilarIsFree = -60;
    const bool isTaken = code == kTaken || code == kTakenButSimilarIsFree;
    Report(s_sent, ZQXLocalization::Get(isTaken ? "!!NAME_TAKEN_MESSAGE" : "!!ERR_INVALID_NAME_TITLE"));
    const char* warning = isTaken ? "!!NAME_TAKEN_MESSAGE" : code == kProfane ? "!!ERR_INVALID_NAME_TITLE" : "!!ERR_INVALID_NAME_BODY";
    popup.UpdateInputNameWarning(ZQXLocalization::Get(warning), code == kTakenButSimilarIsFree ? suggestion : "");
}

// ---- For rows of lessons. Each waits until the popup before it has gone.

static Routine OncePopupIsGone(Callback<> then)
{
    co_await Until([] {
        const Ref<UITweenController>& hiding = SimplePopupController::Instance()->HideTween;
        return !hiding || !hiding->AnyTweenPlaying();
    });
    then();
}

static void AskAgain(TutorialController& lessons, const std::string& = {})
{
    lessons.StartRoutine(OncePopupIsGone(Bind(&lessons, &TutorialController::ShowNameEntry)));
}

static void TellThatItIsEmpty(TutorialController& lessons)
{
    PlayErrorSound();
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERR_INVALID_NAME_TITLE"),
        ZQXLocalization::Get("!!ERR_EMPTY_NAME_BODY"), Bind(&lessons, [](TutorialController& self) { AskAgain(self); }));
}

static const LessonActions s_actions{
    {"ShowNameEntry", [](TutorialController& lessons, const std::string&) { lessons.ShowNameEntry(); }},
    {"ShowNameEntryAgain", AskAgain},
    {"ShowASCIIWarningAfterDelay",
        [](TutorialController& lessons, const std::string&) { lessons.StartRoutine(OncePopupIsGone(Bind(&lessons, TellThatItIsEmpty))); }},
    {"ShowNameTakenNoticeAfterDelay",
        [](TutorialController& lessons, const std::string&) {
            lessons.StartRoutine(OncePopupIsGone(
                [] { SimplePopupController::Instance()->UpdateInputNameWarning(ZQXLocalization::Get("!!NAME_TAKEN_MESSAGE")); }));
        }},
};
static const LessonConditions s_conditions{
    // Written in letters that every screen can show.
    {"IsValidPlayerName",
        [](const std::string& name) {
            return !name.empty() && std::ranges::all_of(ToUtf16(name), [](char16_t sign) { return sign < 256; });
        }},
};

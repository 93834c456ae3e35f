// What the lessons for returning players may ask for and do.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/InputLock.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/ReactivationEnvelopeController_R55.h"
#include "events/returning/ReturningRequests.h"
#include "events/returning/WelcomeGift.h"
#include "net/TFServerOp.h"
#include "store/offers/SidebarLinkData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/stack/UIManager.h"

using Lessons = TutorialController;
using Text_ = const std::string&;

// The letter comes first, and then the challenge that it brings.
static Routine ShowLetter()
{
    co_await RealSeconds(0.1);
    UIManager::Instance()->QueuePush(ReactivationEnvelopeController_R55::kShortName, New<ScreenInfo>());
    co_await RealSeconds(0.1);
    Multiplayer::OpenWelcomeLetter()->Execute();
}

static void Reset(Text_ block)
{
    const Ptr<TutorialBlock> row = TutorialDataManager::Instance().GetBlock(block);
    if (!row) return;
    TutorialDataManager::Instance().ResetBlockCompletion(row);
    PlayerInfoScript::Instance()->SaveLK();
}

// None before the offers have come, and for who has bought it.
static Ptr<SidebarLinkData> FindOffer()
{
    const Ptr<SCSUserAttributes>& segment = SpindleSessionManager::Instance()->SCSUserAttributes;
    if (!segment) return nullptr;
    return SidebarLinkDataManager::Instance()
        .GetActiveLinks(SidebarLinkLocation::Home3, SidebarLinkType::Offer)
        .Find([&](const Ptr<SidebarLinkData>& one) { return one->OfferId == segment->ReactivationOfferID; });
}

static void ShowOffer()
{
    const Ptr<SidebarLinkData> link = FindOffer();
    if (!link) return;
    UIManager::Instance()->QueuePush("frontEnd_offers_home_screen_r53",
        New<ScreenInfo>(ScreenInfo{{"currentOffer", link}, {"previous_screen_id", std::string("Pop_Offers")},
            {"previous_screen_name", std::string("PopupOffers_Home")}, {"previous_screen_category", std::string("offers")},
            {"trigger_point", std::string("manual")}}));
}

// The superstar of the letter is the one for the first match, if the player has him.
static void SelectGiftedSuperstar()
{
    const WelcomeGift gift = WelcomeGift::Read(PlayerInfoScript::Player().R55ReactivationReward);
    const Ptr<WrestlerData> row = gift.superstar.empty() ? nullptr : WrestlerDataManager::Instance().GetData(gift.superstar);
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<QuestLoadoutData> loadout = quest ? quest->SetLoadout() : nullptr;
    if (!row || !loadout) return;
    LKResourceData& resources = PlayerInfoScript::Resources();
    const Ptr<WrestlerItem> owned =
        resources.Wrestlers.Find([&](const Ptr<WrestlerItem>& one) { return one->Form && one->Form->GroupID() == row->GroupID(); });
    if (!owned) return;
    if (!owned->IsMatchGender(loadout->WrestlerGender())) PlayerInfoScript::Instance()->SwitchGenderType();
    resources.SetCurrentWrestler(owned);
}

static void PointAtFirstTask(Lessons& lessons)
{
    const RCManager_R55* const challenge = PlayerInfoScript::Instance()->rcManager;
    if (!challenge || challenge->entries.empty()) return;
    if (challenge->entries[0]->progress == 1) lessons.CompleteBlock("Reactivation_Challenge");
    else LessonWords::Do(lessons, "ForceTapButtonWithSpawnWait(ReactivationTutorialGoButton,TapEnhancedBottomToTop)");
}

static const LessonActions s_actions{
    {"ShowLetter", [](Lessons& lessons, Text_) { lessons.StartRoutine(ShowLetter()); }},
    {"ResetReactivationTutorial", [](Lessons&, Text_ block) { Reset(block); }},
    {"CompleteReactivationTutorial",
        [](Lessons& lessons, Text_) {
            for (const char* block : {"Reactivation", "Reactivation_Challenge", "Reactivation_Offer"}) lessons.CompleteBlock(block);
        }},
    {"ShowOffersReactiovation", [](Lessons&, Text_) { ShowOffer(); }},
    {"SelectPresetWrestler", [](Lessons&, Text_) { SelectGiftedSuperstar(); }},
    {"TriggerPresetBatlte", [](Lessons& lessons, Text_) { PointAtFirstTask(lessons); }},
};

static const LessonConditions s_conditions{
    {"HasNoDailyReward", [](Text_) { return PlayerInfoScript::League().CurrentLeagueLevel() < 2; }}, // its button comes with league 2
    {"HasReactivationOffer", [](Text_) { return bool(FindOffer()); }},
    {"HasNoChallenge", [](Text_) { return !PlayerInfoScript::Instance()->rcManager; }},
};

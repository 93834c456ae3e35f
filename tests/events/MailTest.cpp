#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailTexts.h"
#include "gacha/GrabBagData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "social/DeepLinkManager.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"

static const char *const kClaim = "ic_mail/claim_mail_rewards/", *const kFetch = "ic_mail/r37/get_mail_range/";

static Ptr<MailData> MakeMail(const std::string& id, int64_t date)
{
    const auto mail = New<MailData>();
    mail->Id = id;
    mail->Date = date;
    return mail;
}

TEST(Mailboxes, KeepTheNewestFirstAndGoRoundAndRound)
{
    Mailbox box("PVP");
    for (const auto& [id, date] : {std::pair("b", 20), {"c", 10}, {"a", 20}, {"d", 10}, {"m", 15}}) box.AddMail(MakeMail(id, date));
    std::string order;
    for (const Ptr<MailData>& mail : box.List) order += mail->Id;
    EXPECT_EQ(order, "abmcd");
    EXPECT_EQ(box.List[4]->GetNext()->Id + box.List[0]->GetPrev()->Id, "ad");
    const Ptr<MailData> gone = box.List[1];
    box.RemoveMail(gone);
    EXPECT_FALSE(gone->GetNext());
}

class MailTest : public HomeFixture {
public:
    static MailManager& Mails() { return *MailManager::Instance(); }
    static int Coins() { return int(PlayerInfoScript::Resources().SoftCurrency()); }
    void OpenTab(const std::string& tab)
    {
        HomeControls::Open("frontEnd_player_profile_r34", {{"tab", tab}});
        Settle();
    }
    int CountOf(const char* box)
    {
        return int(std::ranges::count_if(
            server.Player()["mail"].List(), [&](const Value& mail) { return mail.Contains("box") && mail["box"].Text() == box; }));
    }
};

// Whether the server has not worked, or only its answer got lost.
TEST_F(MailTest, ALostClaimWorksAgainAndPaysOnce)
{
    for (const bool isLost : {true, false}) {
        OpenTab("reward");
        Picture("mail-rewards");
        const auto owned = [] { return PlayerInfoScript::Resources().GetCurrencyAmount("HealthPack"); };
        const char* button = isLost ? "Container/fe_mail_reward_tile_r34/Claim" : "ClaimAll";
        const int64_t cash = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), packs = owned();
        server.Fail(kClaim, isLost ? Fault::Cut : Fault::WithStatus(500));
        Press(button);
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
        server.Heal();
        SimplePopupController::Instance()->OnClickYes();
        Settle();
        if (TopScreen() != "frontEnd_mailRewardEarned") Tap(button);
        EXPECT_EQ(TopScreen(), "frontEnd_mailRewardEarned");
        EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), cash + (isLost ? 20 : 0));
        EXPECT_EQ(owned(), packs + (isLost ? 0 : 2));
        Tap("Done");
        int left = 0;
        for (const std::string& box : MailManager::RewardCategories()) left += Mails().GetMailCount(box);
        EXPECT_EQ(left, isLost ? 3 : 0);
    }
}

TEST_F(MailTest, ClaimAllEmptiesTheTabAndTellsWhatCame)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.SaveMailItemToLocal(BadgeGroup::ProfileRewards, "long gone", /*remove=*/false);
    OpenTab("reward");
    EXPECT_FALSE(badges.HasBadgeKey(BadgeGroup::ProfileRewards, "long gone"));
    const int belts = BeltRuneManager_R39::GetBeltRuneManager()->allBelts.Count();
    Tap("ClaimAll");
    EXPECT_EQ(TopScreen(), "frontEnd_mailRewardEarned");
    Picture("mail-earned");
    EXPECT_EQ(server.CountRequests(kClaim), 1);
    EXPECT_EQ(server.Player()["mail"].Count(), 4);
    EXPECT_EQ(BeltRuneManager_R39::GetBeltRuneManager()->allBelts.Count(), belts + 1);
    Tap("Done");
    EXPECT_TRUE(IsShown("Rewards/Empty"));
    EXPECT_FALSE(IsShown("Rewards/ClaimAll"));
    EXPECT_EQ(StackCountManager::Instance()->Get(StackCountType::Stack_MailRewards), 0);
}

TEST_F(MailTest, WhatFindsNoRoomWaitsAndCanBeSold)
{
    server.Change([&](Value& player) { player["belts"].Set("belt_ext", -1000); });
    OpenTab("reward");
    Tap("ClaimAll");
    Tap("Done");
    EXPECT_EQ(CountOf("BELT_RUNE_FULL"), 1);
    EXPECT_EQ(Mails().GetMailBox("BELT_RUNE_FULL")->Unread, 1);
    Picture("mail-without-room");
    const int straps = int(PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"));
    Tap("Header/All");
    Tap("Header/Sell");
    Picture("mail-sell");
    Tap("Panel/Buttons/Yes");
    EXPECT_GT(PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"), straps);
    EXPECT_TRUE(IsShown("Rewards/Empty"));
}

// There they stay until the player throws them away, those of showdowns with the others.
TEST_F(MailTest, TheMailboxKeepsWhatWasClaimed)
{
    server.Change({{"versus_rewards", Json::Parse(R"([{"id": "week", "s": "", "t": 1900000000000, "r": {"VSC": 30}}])")}});
    HomeControls::Open("frontEnd_mail_main");
    Settle();
    Tap("RewardsTab");
    const int mails = server.Player()["mail"].Count();
    EXPECT_FALSE(IsShown("Foot/Bar/Claim") || IsShown("Foot/Bar/Delete") || IsShown("Rewards/ClaimAll"));
    Tap("Rewards/List/Container/fe_mail_reward_tile_r34/Claim"); // the week's
    Tap("Done");
    Tap("Foot/Bar/All");
    EXPECT_TRUE(IsShown("Foot/Bar/All/Check"));
    Picture("mailbox-chosen");
    Tap("Foot/Bar/Delete");
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive()) << "the others still bring something";
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(server.Player()["versus_rewards"].Count(), 0);
    EXPECT_EQ(server.Player()["mail"].Count(), mails);

    EXPECT_FALSE(IsShown("Foot/Bar/Claim")) << "nothing is chosen any more";
    Tap("Foot/Bar/All");
    Tap("Foot/Bar/Claim");
    EXPECT_EQ(server.CountRequests(kClaim), 4);
    Tap("Done");
    Picture("mailbox-claimed");
    EXPECT_EQ(server.Player()["mail"].Count(), mails);
    EXPECT_FALSE(IsShown("Foot/Bar/Claim"));
    Tap("Foot/Bar/Delete");
    EXPECT_TRUE(IsShown("Rewards/Empty"));
    EXPECT_EQ(server.Player()["mail"].Count(), mails - 4);
}

// The week's prizes of showdowns have requests of their own, and come together with all others.
TEST_F(MailTest, TheWeeksPrizeIsClaimedWithTheOthers)
{
    const Value prizes = Json::Parse(R"([{"id": "week", "s": "", "t": 1900000000000, "r": {"VSC": 30}}])");
    server.Change({{"versus_rewards", prizes}});
    server.Push(ValueList{36004, 0, Json::Parse(Json::Write(prizes))});
    Seconds(1);
    OpenTab("reward");
    Picture("mail-week");
    const int64_t before = PlayerInfoScript::Resources().GetCurrencyAmount("VSC");
    Tap("ClaimAll");
    EXPECT_EQ(TopScreen(), "frontEnd_mailRewardEarned");
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("VSC"), before + 430);
    EXPECT_EQ(TextAt("View/Content/Rewards/Reward(Clone)/Amount"), "430");
    EXPECT_EQ(server.Player()["versus_rewards"].Count(), 0);
    Tap("Done");
    EXPECT_TRUE(IsShown("Rewards/Empty"));
}

TEST_F(MailTest, MessagesAreReadClaimedAndThrownAway)
{
    OpenTab("message");
    Picture("mail-messages");
    EXPECT_EQ(Mails().GetUnreadMailCount(), 2);
    Tap("Container/Message"); // the newest: the road
    Picture("mail-letter");
    EXPECT_TRUE(IsShown("Buttons/Link"));
    EXPECT_FALSE(IsShown("Buttons/Claim"));
    EXPECT_EQ(server.LastRequest("ic_mail/read_mail/")["mail_id"].Text(), "mail-2");
    Tap("frontEnd_mailReveal(Clone)/Right"); // the sofa, then the welcome with its present
    Tap("frontEnd_mailReveal(Clone)/Right");
    Picture("mail-letter-reward");
    const int coins = Coins();
    Tap("Buttons/Claim");
    EXPECT_EQ(TopScreen(), "frontEnd_mailRewardEarned");
    Tap("Done");
    EXPECT_EQ(Coins(), coins + 1000);
    EXPECT_TRUE(IsShown("Content/Claimed"));
    Tap("Buttons/Delete");
    EXPECT_EQ(TopScreen(), "frontEnd_player_profile_r34");
    EXPECT_FALSE(IsShown("Bar/Delete")); // nothing is chosen
    Press("Bar/All");
    EXPECT_TRUE(ReadingPause::IsOn()) << "a double tap would delete them";
    Tap("Bar/Delete");
    EXPECT_TRUE(IsShown("Messages/Empty"));
    EXPECT_EQ(Mails().GetMailCount("Inbox"), 0);
}

TEST_F(MailTest, NewMailComesWhileOneLooksOn)
{
    OpenTab("reward");
    const int before = Mails().GetMailCount("INVASION");
    server.Change([&](Value& player) {
        player["mail"].List().push_back(Json::Parse(
            R"({"mail_id": "new", "box": "INVASION", "src_name": "System", "subject": "S", "body": "B", "date": 1900000000000, "read": false,
            "claimed": false, "custom_data": {"notify_id": "InvasionReward", "rewards": ["SoftCurrency:5"]}})"));
    });
    server.Push(Json::Parse(R"([300, 0, "INVASION", "new", false, 1900000000000, {}])"));
    Seconds(2);
    EXPECT_EQ(Mails().GetMailCount("INVASION"), before + 1);
    EXPECT_EQ(TextAt("Container/fe_mail_reward_tile_r34/Texts/Title"), "S");
    const int fetches = server.CountRequests(kFetch);
    Tap("MessagesTab");
    Tap("RewardsTab");
    EXPECT_EQ(server.CountRequests(kFetch), fetches); // nothing is asked for twice
}

TEST_F(MailTest, TheMailboxHasItAll)
{
    BottomMenuController::Instance()->OnClickButton(MenuType::Mailbox);
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_mail_main");
    EXPECT_TRUE(IsShown("Messages/List/Container/Message"));
    Picture("mailbox-messages");
    Tap("RewardsTab");
    EXPECT_TRUE(IsShown("Rewards/List/Container/fe_mail_reward_tile_r34"));
    Picture("mailbox-rewards");
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData("Bag_Tote");
    bag->EventCarouselID = "Carousel_Tote"; // is advertised
    Tap("EventsTab");
    bag->EventCarouselID = "";
    Picture("mailbox-events");
    const auto isAbout = [](const char* title) {
        return std::ranges::any_of(FindEvery<Text>(), [title](const Ref<Text>& label) { return label->GetText() == title; });
    };
    EXPECT_TRUE(isAbout("Tote Bags"));
    EXPECT_FALSE(IsShown("Lists/Rewards") || IsShown("Lists/Messages") || IsShown("Column/Foot"));
    for (const char* tab : {"MessagesTab", "RewardsTab", "EventsTab", "RewardsTab", "MessagesTab"}) { // faster than the lists can slide
        Press(tab);
        Frames(2);
    }
    Settle();
    EXPECT_TRUE(IsShown("Messages/List/Container/Message"));
    EXPECT_FALSE(IsShown("Lists/Rewards") || IsShown("Lists/Events"));
    EXPECT_EQ(FindObject("Body/Lists")->GetComponent<CanvasGroup>()->GetAlpha(), 1);
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(MailTest, LinksLeadToOneMail)
{
    const auto follow = [](const char* link) {
        DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
        EXPECT_TRUE(Until([] { return !DeepLinkManager::IsJumping(); }, 30));
        Settle();
    };
    follow("larkspur://dat.Action.nudgeinbox/Inbox/mail-3");
    EXPECT_EQ(TopScreen(), "frontEnd_mailReveal");
    EXPECT_EQ(TextAt("Panel/Title"), "Whose Sofa Is This?");
    EXPECT_FALSE(IsShown("frontEnd_mailReveal(Clone)/Right"));
    GoBack();
    follow("larkspur://dat.Action.nudgeinbox/Inbox/unknown");
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive());
    GoBack();

    Mails().NewMail("nudge-1", "Inbox", "", 0, {});
    Mails().GetMailBox("Inbox")->ClearFetched();
    server.Fail(kFetch, Fault::Closed, 2);
    follow("larkspur://dat.Action.nudgeinbox/Inbox/nudge-1");
    EXPECT_NE(TopScreen(), "frontEnd_mailReveal") << "its text has not come";
    EXPECT_FALSE(Mails().GetMail("nudge-1")->IsRead);
}

// Mails that no screen can show must not count as unread for ever, nor be fetched again and again.
TEST_F(MailTest, OddMailsDoNoHarm)
{
    server.Answer(kFetch, R"([301, 0, "Inbox,PVP,FACTIONFEUD,INVASION", {
        "PVP": ["no mail", "{\"mail_id\": \"x\", \"src_name\": \"System\", \"custom_data\": {\"notify_id\": \"Nonsense\", \"rewards\": []}}", "7"],
        "FACTIONFEUD": 5,
        "INVASION": []}])");
    Mails().GetMailBox("PVP")->ClearFetched();
    OpenTab("reward");
    EXPECT_EQ(Mails().GetUnreadRewardCount(), 0);
    EXPECT_LE(server.CountRequests(kFetch), 4);

    const struct {
        const char *body, *title;
    } bans[] = {{"2|1759900000000|shouting", "No Chat for a While"}, {"2|soon|shouting", ""}, {"2|1", ""}};
    for (const auto& ban : bans) {
        MailData mail;
        mail.Subject = "!!BAN_TOOL_LOC_TITLE";
        mail.Body = ban.body;
        EXPECT_EQ(MailTexts::OfLetter(mail).title, ban.title) << ban.body;
    }
}

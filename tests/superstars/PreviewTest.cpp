// What a player can read about superstars whom he may win.
#include "app/profile/LKPlayerData.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "store/vip/gallery/SubscriptionViewAllJQVS.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSPreviewData.h"
#include "superstars/stage/SSPreviewController.h"
#include "tests/superstars/SuperstarFixture.h"
#include "tests/support/Game.h"
#include "tests/support/Picture.h"
#include "ui/stack/UIManager.h"

namespace {
// The rows go straight into the database of the SSPreviewDataManager singleton, which outlives a
// test. The destructor empties it, or the rows of one test would be shown in the next.
class PreviewTest : public Superstars {
protected:
    ~PreviewTest() override { SSPreviewDataManager::Instance().GetDatabase().clear(); }
    // Hours count from the present server time, and negative ones lie in the past: (-1, 1) is
    // running now, (-2, -1) ended an hour ago and (5, 6) has yet to begin.
    static void AddRow(const char* id, const char* set, int fromHour, int toHour)
    {
        const auto row = New<SSPreviewData>();
        row->ID = id;
        row->SetID = set;
        row->StartTime = TFUtils::ServerTimeUtc().AddHours(fromHour);
        row->EndTime = TFUtils::ServerTimeUtc().AddHours(toHour);
        SSPreviewDataManager::Instance().GetDatabase().Add(row);
    }
    // Refreshes the list before reading it, so rows added since the last call count. The IDs are
    // joined in list order without a separator, which stays readable as long as they are single
    // letters.
    std::string Shown()
    {
        preview.UpdatePreviewList();
        std::string ids;
        for (const Ptr<SSPreviewData>& entry : preview.preview_list.entries) ids += entry->ID;
        return ids;
    }

    SSPreviewController& preview = SceneObject::Make("preview").AddComponent<SSPreviewController>();
};
}

TEST_F(PreviewTest, TheFirstSetThatCountsNowIsShownWhole)
{
    AddRow("a", "DefaultSet", -1, 1);
    AddRow("b", "Old", -2, -1);
    EXPECT_EQ(Shown(), "a");
    // Now beats DefaultSet although a is still running, and beats Too, which was added later. The
    // row e comes along five hours early because the chosen set is shown whole.
    AddRow("c", "Now", -1, 1);
    AddRow("d", "Too", -1, 1);
    AddRow("e", "Now", 5, 6);
    EXPECT_EQ(Shown(), "ce");
}

TEST(PosterDetails, TellWhatASuperstarIsNowAndWhatHeCanBecome)
{
    using Stat = PosterManagementController::StatType;
    Game game("front end");
    const Ptr<WrestlerItem> mine = PlayerInfoScript::Resources().GetCurrentWrestler();
    const auto open = [&](ScreenInfo info) {
        UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(std::move(info)));
        game.Run(2);
        return UIManager::Instance()->GetScreen<PosterManagementController>();
    };

    Ref<PosterManagementController> page = open({{"wrestler", mine}, {"showCurrent", true}});
    EXPECT_TRUE(page->DeepDetailsRoot->IsActiveItself());
    EXPECT_EQ(page->GetStats(mine)[size_t(Stat::MaxHealth)], float(mine->HP()));
    // Reads the page that is open at the time of the call, as page is captured by reference. The
    // commas must go first: std::stoi stops at the first one and would read 1,234 as 1.
    const auto talent = [&] { return std::stoi(ReplaceAll(page->TextTalentRating->GetText(), ",", "")); };
    const int now = talent();
    page->BackToAboveLaterMenu();
    game.Run(1);

    // Without showCurrent the page tells what he can become, so talent and health must both exceed
    // today's figures.
    page = open({{"wrestler", mine}});
    EXPECT_GT(talent(), now);
    EXPECT_GT(page->GetStats(mine)[size_t(Stat::MaxHealth)], float(mine->HP()));
    page->BackToAboveLaterMenu();
    game.Run(1);

    const Ptr<PosterData> points = PosterDataManager::Instance().Find([](const PosterData& poster) { return !poster.WrestlerToRecruit(); });
    ASSERT_TRUE(points);
    page = open({{"poster", points}});
    EXPECT_FALSE(page->DeepDetailsRoot->IsActiveItself()) << "there is only the poster itself";
    // With a dash in this label talent() can't be used here: std::stoi throws on it.
    EXPECT_EQ(page->TextTalentRating->GetText(), "-");
}

// Arrows lead through the gallery of members' superstars, and round.
TEST(PosterDetails, LeadToTheOthersOfTheGallery)
{
    Game game("front end", ValueMap{{"vip", ValueMap{{"vip_point", 0}, {"vip_end", TFUtils::EpochTime() + 900000}, {"claimed", 1}}}});
    ASSERT_TRUE(game.Until([] { return PlayerInfoScript::Player().isVIPActive(); }, 20));
    SubscriptionPrivilegesDataManager& privileges = SubscriptionPrivilegesDataManager::Instance();
    // Two groups are needed: with a single superstar a step to the right would lead back to the
    // same name, and the check for a different neighbour would fail.
    for (const char* group : {"SS_101", "SS_104"}) {
        const auto row = New<SubscriptionPrivilegeData>();
        row->Type = SubsPrivilegeType::jqvs_access;
        row->Value = group;
        privileges.GetDatabase().Add(row);
    }
    const auto screen = [] { return UIManager::Instance()->TopScreen(); };
    UIManager::Instance()->QueuePush(SubscriptionViewAllJQVS::prefabName);
    game.Run(2);
    const auto gallery = As<SubscriptionViewAllJQVS>(screen());
    ASSERT_TRUE(gallery);
    // Gives an empty name unless the poster page is on top with its arrow shown, so a missing
    // arrow fails the first check.
    const auto name = [&] {
        game.Run(3);
        const auto page = As<PosterManagementController>(screen());
        return page && page->mArrowShowOtherJQVS->IsActiveItself() ? page->mSSName->GetText() : "";
    };
    gallery->GetComponentBelow<SubsJQVSPreviewTile>()->OnClick();
    const std::string first = name();
    EXPECT_NE(first, "");
    KeepPicture("poster-of-gallery");
    std::string last = first;
    // As many steps as there are tiles make one full round: with two tiles, from the first to the
    // other and back.
    for (int others = gallery->GetComponentsBelow<SubsJQVSPreviewTile>().Count(); others > 0; --others) {
        As<PosterManagementController>(screen())->OnClickRightBtn();
        const std::string next = name();
        EXPECT_NE(next, last);
        last = next;
    }
    EXPECT_EQ(last, first);
    As<PosterManagementController>(screen())->OnClickGotoRoster();
    game.Run(3);
    EXPECT_EQ(screen()->m_PrefabShortName, "frontEnd_roster_default");
}

/*
 * These tests cover the attributes that the server assigns to a player's segment: the table
 * variant, the offers with their times, the advert placements and the copy saved for the next
 * start. The early tests feed a map straight into UpdateSCSUserAttributes. The later ones run a
 * whole game, in which SCSManager requests the attributes from a scripted server and applies the
 * answer to the session's shared object. The clock is set or run forward by hand, because offers
 * and requests depend on it.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "net/ICMultiplayer.h"
#include "tests/support/Game.h"

static constexpr const char* kGetSegment = "lk_scs/get_segment/";

TEST(Segment, NamesTheVariantOfTheTables)
{
    TestRun run;
    // A leading Default gives way to the entry after it, even when that is Default again. Names
    // containing a slash are passed over, so the last list comes down to "C".
    const std::pair<const char*, const char*> cases[] = {
        {"Default, B , C", "B"}, {"Default,Default,B", "Default"}, {"None", ""}, {"", ""}, {"../../x, a/b, C", "C"}};
    SCSUserAttributes segment;
    for (const auto& [ids, variant] : cases) {
        segment.UpdateSCSUserAttributes(ValueMap{{"BlueprintID", ids}}, false);
        EXPECT_EQ(segment.GetBlueprintVariantId(), variant) << ids;
    }
}

TEST(Segment, ListsOffersWithTheirTimes)
{
    TestRun run;
    // The clock stands one minute before offer A begins.
    Clock::SetDevice(DateTime(2029, 12, 31, 23, 59).ToUnix() * 1'000'000);
    SCSUserAttributes segment;
    // An offer may carry a start and an end after bars, and what follows the colon in "A:x" is not
    // part of its ID. OfferVarsFieldList names further fields with offers. "Absent" is not in the
    // map and adds nothing, and B is listed once although it occurs three times.
    segment.UpdateSCSUserAttributes(ValueMap{{"OfferAll", "A:x|2030-01-01T00:00:00|2030-01-02T00:00:00, B,B"},
                                        {"OfferVarsFieldList", "More,Absent"}, {"More", "B, C|soon|2029-01-01T00:00:00, None"}},
        false);
    EXPECT_EQ(segment.OfferIDs, (List<std::string>{"A", "B", "C"}));
    EXPECT_TRUE(segment.GetSCSOfferIDs().contains("C"));
    // A has not begun, B has no times and so is active, C ended in 2029, and D is not in the list.
    EXPECT_FALSE(segment.IsOfferActive("A"));
    EXPECT_TRUE(segment.IsOfferActive("B"));
    EXPECT_FALSE(segment.IsOfferActive("C"));
    EXPECT_FALSE(segment.IsOfferActive("D"));
    int64_t whole, left;
    SCSUserAttributes::GetOfferTimes(segment.OfferStartDates[0], segment.OfferEndDates[0], whole, left);
    // The offer lasts one day, 86400 seconds. Its end is 60 seconds further off because it starts
    // in a minute.
    EXPECT_EQ(whole, 86400);
    EXPECT_EQ(left, 86460);
    // The exact moment of the start already counts as active.
    Clock::SetDevice(DateTime(2030, 1, 1).ToUnix() * 1'000'000);
    EXPECT_TRUE(segment.IsOfferActive("A"));

    segment.UpdateSCSUserAttributes(ValueMap{{"OfferAll", "X,None,Z"}}, false);
    EXPECT_EQ(segment.OfferIDs.Count(), 3) << "only a list that is None as a whole is empty";
    // An update replaces the earlier list instead of adding to it.
    EXPECT_FALSE(segment.GetSCSOfferIDs().contains("C"));
}

TEST(Segment, IsKeptForTheNextStartUnlessTamperedWith)
{
    TestRun run;
    SCSUserAttributes first;
    // Passing true also saves the attributes, which the objects constructed further down rely on.
    first.UpdateSCSUserAttributes(ValueMap{{"HomeBackground", "Arena, 1"}, {"ModularFTUEBlueprintID", "Short"}}, true);
    first.UpdateSCSUserAttributes(ValueMap{{"HomeBackground", "Gym"}, {"ModularFTUEBlueprintID", "Long"}, {"rbe_hfnp_1", 1}}, true);
    EXPECT_TRUE(first.EnableLightsOnHomeBackground);

    // The constructor reads the saved attributes, with no update call.
    const SCSUserAttributes next;
    EXPECT_EQ(next.HomeBackground, "Gym");
    EXPECT_TRUE(next.isShowHealthyFactionPopup);
    EXPECT_EQ(next.ModularFTUEBlueprintID(), "Short") << "the first steps stay as they began";

    // One added space is enough for the saved file to be refused, and a new object then begins
    // with its defaults.
    Files::Append(Files::PersistentFolder() + "/LocalCached/SCSAttributes", " ");
    EXPECT_EQ(SCSUserAttributes().HomeBackground, "None");
}

TEST(Segment, AsksForTheOffersWhenTheirListChanges)
{
    Game game("front end");
    SCSUserAttributes& segment = *SpindleSessionManager::Instance()->SCSUserAttributes;
    // A reference to the live flag, so the loop sees it change when an update sends the request.
    bool& areDue = SpindleStartUpScene::Instance()->ShouldForceUpdateOffers;
    EXPECT_FALSE(areDue) << "start-up has asked for them";
    // The IDs are compared in order. Adding times to A is no change, but swapping A and B is.
    const std::pair<const char*, bool> cases[] = {{"A,B", true}, {"A:x|2030-01-01T00:00:00, B", false}, {"B,A", true}, {"None", true}};
    for (const auto& [offers, asks] : cases) {
        // The flag is raised before each update, because a request shows itself by lowering it.
        areDue = true;
        segment.UpdateSCSUserAttributes(ValueMap{{"OfferAll", offers}}, false);
        EXPECT_EQ(areDue, !asks) << offers;
    }
    EXPECT_NO_THROW(SCSUserAttributes::GetOffersCallback(true, Value())) << "with store and side bar closed";
}

TEST(Segment, FollowsTheServer)
{
    Game game("front end");
    game.Run(10); // the start asks, too
    SCSManager& manager = *SCSManager::Instance();
    const SCSUserAttributes& segment = *SpindleSessionManager::Instance()->SCSUserAttributes;
    ICMultiplayer::Instance()->UpdateMessagesHandler(Json::Parse(R"([38100, 0, {"realtime_update": true}])"));
    ASSERT_TRUE(game.Until([&] { return manager.NeedToGetNewSCSData; }));

    // The answer has to be in place before the request goes out.
    game.server.Answer(kGetSegment, R"([38000, 0, {"VIP_Init_Point": 5, "AdvertPlacements": "home:3, Map:-1, Store:0:9, Moon"}])");
    // Stays empty until the callback runs, so that waiting can be told apart from a refusal.
    std::optional<bool> answer;
    const SCSManager::Answered answered = [&](bool success, const Value&) { answer = success; };
    SCSManager::UpdateSegmenDataImmediately(answered, true);
    ASSERT_TRUE(game.Until([&] { return answer.has_value(); }));
    EXPECT_EQ(segment.VIPInitPoint, 5);
    EXPECT_FALSE(manager.NeedToGetNewSCSData);
    EXPECT_EQ(game.server.LastRequest(kGetSegment)["is_realtime"], "1");

    using enum LKAdsPlacementType;
    LKPlayerData& player = PlayerInfoScript::Player();
    // The daily reset is done first, or a later one could wipe the count set on the next line.
    player.CheckResetAdvertCountToday();
    player.AdvertCountToday = 2;
    player.AdvertCountLifetime = 9;
    // Two adverts were seen today, which is below Home's limit of 3, and the case of "home" does
    // not matter. The other entries activate nothing.
    for (LKAdsPlacementType place : All<LKAdsPlacementType>())
        EXPECT_EQ(SCSUserAttributes::IsAdvertPlacementActive(place), place == Home) << NameOf(place);

    // Many changes make one request, a minute after the first. A refusal changes nothing.
    game.server.Answer(kGetSegment, R"([38000, -1, {"VIP_Init_Point": 7}])");
    const int asked = game.server.CountRequests(kGetSegment);
    SCSManager::UpdateSCSData();
    // The second change falls within the wait of the first and does not start it again: after 59 +
    // 2 seconds exactly one request has gone out.
    game.Run(59);
    SCSManager::UpdateSCSData();
    EXPECT_EQ(game.server.CountRequests(kGetSegment), asked);
    game.Run(2);
    EXPECT_EQ(game.server.CountRequests(kGetSegment), asked + 1);
    EXPECT_EQ(segment.VIPInitPoint, 5);

    SCSManager::TrackSSCount();
    game.Frames(3);
    // The parameters are JSON text inside the request, so they are parsed a second time.
    const Value counts = Json::Parse(game.server.LastRequest("lk_scs/set_scs_attributes/")["params"].Text());
    int ofClasses = 0;
    for (const auto& [key, count] : counts.Map()) ofClasses += key.starts_with("lp.have_ss_class.") ? count.To<int>() : 0;
    // Each superstar must fall into one class, so the class counts add up to the size of the
    // roster.
    EXPECT_EQ(ofClasses, PlayerInfoScript::Resources().Wrestlers.Count());

    // Without this the old answer would end the wait below at once.
    answer.reset();
    game.server.Fail(kGetSegment, Fault::Closed, 9);
    SCSManager::UpdateSegmenDataImmediately(answered);
    ASSERT_TRUE(game.Until([&] { return answer.has_value(); }, 70)) << "the store waits for this";
    EXPECT_FALSE(*answer);
}

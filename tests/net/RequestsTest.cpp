#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Json.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "net/requests/EquipmentRequests.h"
#include "net/requests/FactionRequests.h"
#include "net/requests/PlayerRequests.h"
#include "net/requests/StoreRequests.h"
#include "net/requests/VipRequests.h"
#include "tests/support/Game.h"

// One request for each way in which values travel; all others are rows of the same kinds.
TEST(Requests, ArriveSignedUnderTheirNames)
{
    Game game;
    SQSettings::Init();
    SceneObject& managers = SceneObject::Make("managers");
    managers.AddComponent<ICMultiplayer>();
    managers.AddComponent<PlayerInfoScript>();
    PlayerInfoScript::Player().BR_LastedUpdateTime = 7;
    using namespace Multiplayer;
    struct Case {
        Ptr<TFServerOp> request;
        const char *path, *fields;
    };
    for (const Case& c : {Case{GrabBagOpen("bag", true, 5'000'000'000, false), "lk_grabbag/open_bag/",
                               R"({"bag_id":"bag","use_token":"1","amount":"5000000000","is_buy":"0"})"},
                          {EquipBelt("b1", "ss", true), "lk_belt_rune/equip_belt/", R"({"belt_id":"b1","last_updated":"7","ss_id":"ss"})"},
                          {EquipBelt("b1", "ss", false), "lk_belt_rune/unequip_belt/", R"({"belt_id":"b1","last_updated":"7"})"},
                          {DustBeltItem({"b1", "b\"2"}), "lk_belt_rune/dust_belt/", R"({"belt_ids":"[\"b1\",\"b\\\"2\"]","last_updated":"7"})"},
                          {LevelUpMomentPoster("p", ValueMap{{"shard", 2}}), "lk_mp/level_up", R"({"PosterId":"p","Shards":{"shard":2}})"},
                          {ConvertCurrency("p", nullptr, 0), "lk_userdata/convert_user_currency/", R"({"package_id":"p"})"},
                          {ClaimInitVipPoint(nullptr, true), "lk_vip/claim_vip_point/", R"({"retry":"1"})"}}) {
        c.request->Execute();
        game.Frames(5);
        Value sent = game.server.LastRequest(c.path), fields = ValueMap();
        ASSERT_TRUE(sent.IsMap()) << c.path;
        for (const auto& [key, value] : sent.Map())
            if (key != "signature" && key != "unique_nonce" && key != "ts") fields.Set(key, value);
        EXPECT_EQ(Json::Write(fields), c.fields);
    }
    for (const std::string& complaint : game.server.Complaints()) // it may well refuse what the sample player doesn't have
        EXPECT_EQ(complaint.find("signature"), std::string::npos) << complaint;
}

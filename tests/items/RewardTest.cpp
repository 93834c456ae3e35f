#include "gacha/GachaEventData.h"
#include "items/RewardEntry.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/SuperstarFixture.h"

class Rewards : public Superstars {
protected:
    // The server's record of one item, with other or more keys.
    static Value Record(std::string_view id, const ValueMap& more = {})
    {
        Value record = ValueMap{
            {"item_id", id}, {"amount", 3}, {"drop_level", 2}, {"balance", 9}, {"converted_to", Value()}, {"converted_to_amount", 0}};
        for (const auto& [key, value] : more) record.Set(key, value);
        return record;
    }
};

TEST_F(Rewards, AnIdTellsWhatAnItemIs)
{
    using enum InventoryItemType;
    const struct {
        const char* id;
        InventoryItemType type;
        int rarity, tier;
        const char *picture, *tracked;
        bool equalsItsLike;
    } cases[] = {
        {"Poster_1013B", Poster, 3, 0, "UI/Posters/Poster_101", "Poster_1013B", true},
        {"Pyjamas_101", Skin, 0, -1, "UI/SkinIcons/SkinIcon_101_Pyjamas", "Pyjamas_101", false},
        {"Shard_101", Shard, 0, -1, "UI/Posters/Poster_101", "Shard_101", true},
        {"Nothing", Empty, 0, -1, "", "", false},
    };
    ShardDataManager::LoadFromDic(ValueMap());
    for (const auto& c : cases) {
        SCOPED_TRACE(c.id);
        const InventoryItem item(c.id);
        EXPECT_EQ(item.ItemType, c.type);
        EXPECT_EQ(item.Rarity, c.rarity);
        EXPECT_EQ(item.Tier(), c.tier);
        EXPECT_EQ(item.GetItemTexturePath(), c.picture);
        EXPECT_EQ(item.GetItemIDForBattleRewardTracking(), c.tracked);
        EXPECT_EQ(item.Equals(InventoryItem(c.id)), c.equalsItsLike);
        EXPECT_TRUE(item.Equals(item));
    }
    EXPECT_EQ(InventoryItem("Poster_TP_1_Red").GetItemIDForBattleRewardTracking(), "Color_TP Red");
    EXPECT_EQ(InventoryItem("Token_Red").ItemType, Token);
    EXPECT_FALSE(InventoryItem("SoftCurrency").Equals(InventoryItem("SoftCurrency")));
    EXPECT_EQ(ShardDataManager::GetLongKey("Shard_101"), "Shard_KnucklesMcButter");
    EXPECT_EQ(ShardDataManager::GetLongKey("Poster_1013B"), "Poster_KnucklesMcButter_3Star_Bronze");
}

TEST_F(Rewards, TextsNameAnItemAndAnAmount)
{
    for (const auto& [text, amount] : {std::pair("SoftCurrency:7", 7), {"SoftCurrency", 1}, {"SoftCurrency:many", 0}}) {
        const RewardEntry reward{std::string_view(text)};
        EXPECT_EQ(reward.GetItemCount(), amount) << text;
        EXPECT_EQ(reward.ItemRewarded->GetItemID(), "SoftCurrency");
    }
    const RewardEntry renamed("SoftCurrency", 5, "Pocket money", "", 0, {});
    EXPECT_EQ(renamed.GetItemCount(), 0);
    EXPECT_EQ(renamed.GetItemName(), "Pocket money");
}

TEST_F(Rewards, TheServersRecordIsReadWholeOrNotAtAll)
{
    const Value gacha = ValueMap{{"DisplayTier", "RARITYFEATURED"}, {"Skin", "Pyjamas_101"}};
    const Value record =
        Record("Poster_1011B", {{"poster_usage", 2}, {"gacha_id", gacha}, {"converted_to", "Shard_101"}, {"converted_to_amount", 20}});
    const Ptr<RewardEntry> reward = RewardEntry::GachaResultToRewardEntry(record);
    EXPECT_TRUE(reward->IsDuplicatePoster());
    EXPECT_EQ(reward->ItemRewarded->Balance, 9);
    EXPECT_EQ(reward->gachaDisplayTier, GachaDisplayTier::RarityFeatured);
    EXPECT_EQ(reward->ExtraRewardSkinID, "Pyjamas_101");
    EXPECT_TRUE(reward->ConvertedToItem->IsShard());
    EXPECT_EQ(reward->ConvertedToItem->Amount, 20);
    EXPECT_EQ(RewardEntry::GachaResultToRewardEntry_r25(record)->ExtraRewardSkinID, "");
    EXPECT_EQ(RewardEntry::GachaResultToRewardEntry_r25(Record("DailyGachaToken"))->itemID, "VictoryBagSmallR21Token");
    EXPECT_EQ(RewardEntry::GachaResultToRewardEntry(Record("Token_Red", {{"gacha_id", 5}}))->gachaDisplayTier, GachaDisplayTier::Rarity1);
    EXPECT_FALSE(RewardEntry::GachaResultToRewardEntry(Record("Nothing"))->ItemRewarded);
    EXPECT_FALSE(RewardEntry::GachaResultToRewardEntry(ValueMap()));

    for (const char* required : {"item_id", "amount", "drop_level", "balance", "converted_to", "converted_to_amount"}) {
        const Value lacking = Record("Poster_TP_1_Red");
        lacking.Map().Remove(required);
        EXPECT_ANY_THROW(RewardEntry::GachaResultToRewardEntry(lacking)) << required;
    }
    EXPECT_TRUE(Resources().Color_TP_Pools.empty());

    TableRows badges("BadgeDataManager", R"([{"BadgeID": "Token_Red", "MaxLevel": 5}])");
    EXPECT_EQ(RewardEntry::GachaResultToRewardEntry(Record("Token_Red"))->ItemRewarded->Badge->BadgeLevel, 2)
        << "badges are looked for first";
}

TEST_F(Rewards, TheGameDecidesWhatAPosterDoesWhenTheServerDoesNot)
{
    const Ptr<WrestlerItem> knuckles = Own("SS_1012B");
    for (const auto& [id, usage] : {std::pair("Poster_1021B", PosterUsageType::New), {"Poster_1013B", PosterUsageType::Fuse},
             {"Poster_1012B", PosterUsageType::TP}, {"Poster_TP_1_Red", PosterUsageType::TP}, {"Token_Red", PosterUsageType::None}})
        EXPECT_EQ(RewardEntry::GachaResultToRewardEntry(Record(id))->ItemRewarded->PosterUsage, usage) << id;
    EXPECT_EQ(knuckles->SS_TP_Pool, 40);
    EXPECT_GT(Resources().Color_TP_Pools.Get("Red"), 0);
}

TEST_F(Rewards, AGachaSortsThemByWhatTheyAreWorth)
{
    Own("SS_1012B");
    ShardDataManager::LoadFromDic(ValueMap{{"Shard_102", 19}, {"Shard_103", 20}}); // 20 recruit
    GachaEventStatus event{New<GachaEventData>()};
    event.Event->topRewards = {"Token_Gold"};
    using enum GachaSummaryCategory;
    const struct {
        const char* id;
        PosterUsageType usage;
        GachaSummaryCategory category;
    } cases[] = {
        {"Token_Red", PosterUsageType::None, NormalReward},
        {"Token_Gold", PosterUsageType::None, TopReward},
        {"Poster_1021B", PosterUsageType::New, TopReward},
        {"Poster_1011B", PosterUsageType::TP, OwnedSSShard},
        {"Poster_TP_1_Red", PosterUsageType::TP, NormalReward},
        {"Shard_101", PosterUsageType::None, OwnedSSShard},
        {"Shard_102", PosterUsageType::None, NewSSShard},
        {"Shard_103", PosterUsageType::None, TopReward},
    };
    for (const auto& c : cases) {
        RewardEntry reward(c.id, 1, 0, -1, c.usage);
        reward.CategorizeGachaRewards(&event);
        EXPECT_EQ(reward.gachaSummaryCategory, c.category) << c.id;
    }
    const RewardEntry few("Shard_102", 1);
    EXPECT_EQ(few.GetCurrentAmoutOfShard(), 19);
    EXPECT_EQ(few.GetAmoutOfShardToFuseOrRecruit(), 20);
    EXPECT_TRUE(few.CanFuseOrRecruitByShard()) << "of a superstar that is not owned, however few";
    EXPECT_FALSE(RewardEntry("Shard_101", 1).CanFuseOrRecruitByShard());
}

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/ui/CanvasGroup.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneFilterManager_R48.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneLevelData.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "localserver/Prizes.h"
#include "localserver/Request.h"
#include "localserver/SampleContent.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/ChangesFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/text/Grouped.h"

// The drawer of plates and all that is done with them. What explains them has been read.
class RunesTest : public ChangesFixture {
public:
    explicit RunesTest(SystemLanguage language = SystemLanguage::English) : ChangesFixture(language) { BeginDay(); }
    void BeginDay() override
    {
        ASSERT_TRUE(Until([] { return !Owned().runeDict.empty(); }, 20));
        for (const BeltTutorial told : All<BeltTutorial>()) BeltRuneManager_R39::SetTutorialActived(told);
    }
    static BeltRuneManager_R39& Owned() { return *BeltRuneManager_R39::GetBeltRuneManager(); }
    static Ptr<BeltItem_R39> Belt(const char* id) { return Owned().GetBeltItemById(id); }
    static Ptr<RuneItem_R39> Rune(const char* id) { return Owned().GetRuneItem(id); }
    static int64_t Stones() { return PlayerInfoScript::Resources().GetCurrencyAmount("BuffRuneCurrency"); }
    void OpenRunes(const char* belt) { Open("frontEnd_rune_inventory", {{RuneInventoryScreen_R39::BELT_KEY, Belt(belt)}}); }
    void Choose(const char* rune)
    {
        UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>()->OnClickRuneTile(Rune(rune));
        Settle();
    }
    void TapFirstPlace() // of the belt
    {
        const auto screen = UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>();
        screen->OnTapBeltSlotCallback(screen->GetComponentBelow<BeltSlotTileController_R39>());
        Settle();
    }
    void OfferToReplace() // the place is taken
    {
        Choose("rune-5");
        Tap("Chosen/Buttons/Equip");
    }
    void ChooseTwoForSale()
    {
        OpenRunes("belt-1");
        Press("Filter/Sell");
        Choose("rune-6");
        Choose("rune-7");
    }
    void Confirm()
    {
        Press("Buttons/Yes");
        Seconds(1);
    }
    // ---- What can be done

    void PutOn()
    {
        OpenRunes("belt-1");
        Choose("rune-1");
        Press("Chosen/Buttons/Equip");
    }
    void Replace()
    {
        OpenRunes("belt-1");
        OfferToReplace();
        Confirm();
    }
    void TakeOff()
    {
        OpenRunes("belt-1");
        TapFirstPlace();
        Tap("Worn/Buttons/Remove");
        Confirm();
    }
    void Sell()
    {
        ChooseTwoForSale();
        Tap("Sale/Buttons/Sell");
        Confirm();
    }
    void Reinforce()
    {
        Open("frontEnd_strap_reinforce_r48", {{"belt_item", Belt("belt-1")}});
        Press("Buttons/Go");
    }
    static Ptr<WrestlerItem> Wearer() // of the fourth belt
    {
        return PlayerInfoScript::Resources().Wrestlers.Find([](const Ptr<WrestlerItem>& one) {
            return BeltRuneManager_R39::isSsCanEquipBelt(*one, Belt("belt-4").get()) && Belt("belt-4")->IsSSWearable(*one);
        });
    }
    void WearBelt()
    {
        StrapEquipController_R48::ReplaceBelt(Belt("belt-4"), Wearer(), [](bool) {});
    }
    void TakeBeltOff()
    {
        WearBelt();
        Settle();
        Confirm();
    }
    void SellBelt()
    {
        Open("frontEnd_strap_info_r48", {{"belt_item", Belt("belt-4")}, {"current_wrestler", Ptr<WrestlerItem>()}});
        Tap("More/Sell");
        Confirm();
    }

    // Belts and runes with all that was paid: as the server keeps them, and as the game knows them.
    std::string Kept() override
    {
        server.Settle();
        std::string kept = Json::Write(server.Player()["currencies"]);
        for (const Value& belt : server.Player()["belts"]["belts"].List())
            kept += "\n" + belt["ID"].Text() + belt["SuperstarID"].Text() + Json::Write(belt["Slots"]);
        for (const Value& rune : server.Player()["belts"]["runes"].List()) kept += " " + rune["ID"].Text() + ":" + rune["BeltID"].Text();
        return kept;
    }
    std::string Known() override
    {
        std::string known =
            std::to_string(Stones()) + " " + std::to_string(PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency"));
        for (const auto& [id, belt] : Owned().allBelts) {
            known += "\n" + id + belt->WresterID;
            for (const Ptr<BeltSlot_R39>& slot : belt->Slots)
                known += " " + slot->SlotID + "=" + std::string(NameOf(slot->SlotStatus)) + slot->RuneID;
        }
        for (const auto& [id, rune] : Owned().runeDict) known += " " + id + ":" + rune->beltID;
        return known;
    }
};

class RunesWalk : public RunesTest, public testing::WithParamInterface<SystemLanguage> {
public:
    RunesWalk() : RunesTest(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Languages, RunesWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });

TEST_P(RunesWalk, EveryScreenCanBeRead)
{
    OpenRunes("belt-2");
    ExpectLegible(*this, "runes");
    Choose("rune-1");
    ExpectLegible(*this, "runes-chosen");
    Tap("Chosen/Buttons/Polish");
    ASSERT_EQ(TopScreen(), "frontEnd_rune_reinforce_popup");
    ExpectLegible(*this, "runes-polish");
    Tap("Panel/Close");
    Press("Filter/Sell");
    Choose("rune-6");
    ExpectLegible(*this, "runes-sale");
    Tap("Sale/Buttons/Sell");
    ASSERT_EQ(TopScreen(), "frontEnd_Rune_Sell_Popup");
    ExpectLegible(*this, "runes-sale-asked");
    Tap("Buttons/No");
    Press("Sale/Buttons/Cancel");
    Tap("Filter/More");
    ASSERT_EQ(TopScreen(), "frontEnd_medalFilter_r48");
    ExpectLegible(*this, "runes-filter");
    Tap("Head/Close");
    Tap("Room/Other");
    EXPECT_EQ(TextAt("/TopMenuTitleBarController/Bar/Title"), GetParam() == SystemLanguage::German ? "MEDAILLEN" : "MEDALS");
    ExpectLegible(*this, "runes-skill");
    Close();
    PutOn();
    Seconds(1);
    OfferToReplace();
    ExpectLegible(*this, "runes-replace");
    Tap("Replace/Close");
    Tap("Worn/Buttons/Remove"); // its place is chosen with it
    ExpectLegible(*this, "runes-remove");
    Press("Remove/Close");
    Close();

    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_101");
    Open("frontEnd_belt_inventory", {{"currentWrestler", superstar}});
    Tap("BeltRow/1");
    ExpectLegible(*this, "belt-inventory");
    Close();
    Open("frontEnd_strap_reinforce_r48", {{"belt_item", Belt("belt-1")}});
    ExpectLegible(*this, "belt-reinforce");
    Close();
    for (const char* reward : {"Belt_Surprise", "Rune_Sturdy", "Skill_Decorator"}) {
        BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(InventoryItem::FindGenerator(reward));
        Settle();
        ExpectLegible(*this, std::string("detail-") + reward);
        Tap("Panel/Close");
    }
    Open("frontEnd_roster_ss", {{"wrestler", superstar}});
    Tap("Sides/Belt");
    ExpectLegible(*this, "superstar-belt");
}

TEST_F(RunesTest, SLOW_ARestartFindsAllOfItAndNothingIsPaidTwice)
{
    ExpectSameWhateverGetsLost(
        {
            {"lk_belt_rune/equip_rune/", [this] { PutOn(); }},
            {"lk_belt_rune/equip_rune/", [this] { Replace(); }},
            {"lk_belt_rune/unequip_rune/", [this] { TakeOff(); }},
            {"lk_belt_rune/dust_rune/", [this] { Sell(); }},
            {"lk_belt_rune/unlock_belt_slot/", [this] { Reinforce(); }},
            {"lk_belt_rune/equip_belt/", [this] { WearBelt(); }},
            {"lk_belt_rune/unequip_belt/", [this] { TakeBeltOff(); }},
            {"lk_belt_rune/dust_belt/", [this] { SellBelt(); }},
        },
        {Fault::NoReply, Fault::Cut});
}

// The page promises it above the price.
TEST_F(RunesTest, TheFirstNewPlaceBringsABonus)
{
    ASSERT_FALSE(Belt("belt-3")->beltBonus);
    Open("frontEnd_strap_reinforce_r48", {{"belt_item", Belt("belt-3")}});
    Press("Buttons/Go");
    Seconds(2);
    ASSERT_TRUE(Belt("belt-3")->beltBonus);
    EXPECT_EQ(TextAt("Bonus/Words"), Belt("belt-3")->beltBonus->Name());

    const Vector2 finger = ToScreenPoint(*FindObject("Buttons/On"));
    for (int tap = 0; tap < 2; ++tap) { // the price of the next one comes below it
        Input::TouchDown(0, finger);
        Frames(4);
        Input::TouchUp(0, finger);
        Frames(8);
    }
    Settle();
    EXPECT_TRUE(IsShown("Buttons/Go"));
    EXPECT_EQ(TopScreen(), "frontEnd_strap_reinforce_r48") << "he has not asked for another one, which he can't pay";
}

TEST_F(RunesTest, TheTitleStaysWhileThePageIsExplained)
{
    PlayerInfoScript::Player().BeltRuneTutorials.Remove("Skill_Rune");
    OpenRunes("belt-2");
    Tap("Room/Other");
    EXPECT_EQ(TopScreen(), "frontEnd_beltrune_welcome_popup");
    EXPECT_EQ(TextAt("/TopMenuTitleBarController/Bar/Title"), "MEDALS");
    EXPECT_EQ(FindObject("/TopMenuTitleBarController/Bar/Title")->GetComponent<CanvasGroup>()->GetAlpha(), 1);
}

TEST_F(RunesTest, ATryWhoseAnswerIsLostCountsOnce)
{
    for (const Fault fault : {Fault::NoReply, Fault::Cut}) {
        const int tries = server.CountRequests("lk_belt_rune/upgrade_rune/");
        Open("frontEnd_rune_reinforce_popup", {{"rune_item", Rune("rune-8")}});
        server.Fail("lk_belt_rune/upgrade_rune/", fault, 2);
        Press("Buttons/One");
        Seconds(2);
        AnswerUntilHeard();
        server.Heal();
        Settle();
        EXPECT_GT(server.CountRequests("lk_belt_rune/upgrade_rune/"), tries);
        EXPECT_EQ(Stones(), AmountIn(server.Player()["currencies"], "BuffRuneCurrency"));
        for (const Value& rune : server.Player()["belts"]["runes"].List())
            if (rune["ID"].Text() == "rune-8") EXPECT_EQ(Rune("rune-8")->Level, rune["Level"].To<int>());
        Close();
    }
}

// Prizes give belts and plates of a kind; the server says which one it has become. Home looks now and then whether all is known.
TEST_F(RunesTest, AWonBeltStaysWithThePlayer)
{
    const Request nobody;
    const SampleContent content;
    for (const bool isLeftAtOnce : {true, false}) {
        const int belts = Owned().allBelts.Count(), runes = Owned().runeDict.Count();
        ValueList messages;
        server.Change([&](Value& player) {
            Call call(nobody, player, content);
            for (const char* prize : {"Belt_Plain", "Rune_Sturdy", "Skill_Encore"}) {
                const Ptr<RewardEntry> reward = RewardEntry::GachaResultToRewardEntry(GivePrize(call, Portion(prize)));
                EXPECT_TRUE(reward->ItemRewarded) << prize;
            }
            messages = call.messages;
        });
        for (const Value& message : messages) ICMultiplayer::Instance()->UpdateMessagesHandler(message);
        if (isLeftAtOnce) Restart();
        else Seconds(310);
        EXPECT_EQ(Owned().allBelts.Count(), belts + 1);
        EXPECT_EQ(Owned().runeDict.Count(), runes + 2);
    }
}

// The game keeps a file of them, which lacks what it has not heard of.
TEST_F(RunesTest, AChangeWhoseAnswerIsLostIsKnownAfterARestart)
{
    ASSERT_FALSE(Rune("rune-5")->IsEquiped());
    server.Fail("lk_belt_rune/equip_rune/", Fault::Cut, 2);
    Owned().EquipRune(Rune("rune-5"), nullptr, Belt("belt-2"));
    Seconds(2);
    Restart();
    EXPECT_TRUE(Until([] { return Rune("rune-5")->IsEquiped(); }, 20));
}

// The player knows before what many at once bring, cost and take away; backing out changes nothing.
TEST_F(RunesTest, ManyAtOnceSayWhatTheyCostAndWhatIsLost)
{
    ChooseTwoForSale();
    const std::string sum = std::to_string(Rune("rune-6")->data->SellingPrice() + Rune("rune-7")->data->SellingPrice());
    EXPECT_EQ(TextAt("Gain/Amount"), sum);
    Tap("Sale/Buttons/Sell");
    EXPECT_EQ(TextAt("Panel/Content/Gain/Amount"), sum);
    EXPECT_NE(TextAt("Panel/Words").find("Plates you lose: 2"), std::string::npos);
    const std::string before = Kept();
    Tap("Buttons/No");
    const auto screen = UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>();
    EXPECT_TRUE(screen->IsMultipleSelect() && screen->SelectedRuneItems().size() == 2) << "they are still chosen";
    screen->Back();
    EXPECT_TRUE(screen->IsSelectedRune("rune-7") && !screen->IsSelectedRune("rune-6"));
    EXPECT_EQ(Kept(), before);
    Press("Filter/Sell");
    Tap("Room/Other");
    EXPECT_FALSE(IsShown("Panels/Sale")) << "nobody buys medals";
    Close();

    const Ptr<RuneItem_R39> rune = Rune("rune-8");
    const int price = RuneLevelDataManager_R39::Instance().GetData(std::to_string(rune->Level + 1))->GetCostUpgrade(rune->data->StarLvl());
    Open("frontEnd_rune_reinforce_popup", {{"rune_item", rune}});
    EXPECT_EQ(TextAt("Content/Many"), "10 tries cost " + Grouped(price * 10) + " at most. The first success ends them.");
}

// Each try costs its price; ten end with the first success.
TEST_F(RunesTest, ARunOfTriesEndsWithTheFirstSuccess)
{
    server.Change([&](Value& player) { player["currencies"].Set("BuffRuneCurrency", 100000); });
    Restart();
    const Ptr<RuneItem_R39> rune = Rune("rune-8");
    ASSERT_TRUE(rune->Rarity() == RuneRarity::Common && rune->Level == 1);
    Open("frontEnd_rune_reinforce_popup", {{"rune_item", rune}});
    for (int run = 0; run < 6; ++run) {
        const int level = rune->Level, asked = server.CountRequests("lk_belt_rune/upgrade_rune/");
        const int price = RuneLevelDataManager_R39::Instance().GetData(std::to_string(level + 1))->GetCostUpgrade(rune->data->StarLvl());
        const int64_t before = Stones();
        Press("Buttons/Ten");
        ASSERT_TRUE(Until([&] { return rune->Level > level || server.CountRequests("lk_belt_rune/upgrade_rune/") == asked + 10; }, 60));
        Seconds(3);
        EXPECT_LE(rune->Level, level + 1);
        EXPECT_EQ(before - Stones(), price * (server.CountRequests("lk_belt_rune/upgrade_rune/") - asked));
    }
    EXPECT_GT(rune->Level, 3);
    EXPECT_FALSE(rune->data->SecondEffects().empty()) << "a milestone was passed";
}

// Each has its own words, which leave the drawer as it was before.
TEST_F(RunesTest, ThePlayerSeesWhatWasSoldAndWhatWasTakenOff)
{
    ChooseTwoForSale();
    Tap("Sale/Buttons/Sell");
    Press("Buttons/Yes");
    ASSERT_TRUE(Until([&] { return IsShown("Sold"); }));
    EXPECT_EQ(TextAt("Sold/Label"), "Sold: 2");
    EXPECT_FALSE(IsShown("Panels/Sale"));
    Press("Filter/Sell");
    EXPECT_EQ(TextAt("Sold/Label"), "Sold: 2") << "it tells of the last sale, not of the next";
    ASSERT_TRUE(Until([&] { return !IsShown("Sold"); }));
    GoBack();
    Close();

    PutOn();
    Seconds(1);
    Tap("Worn/Buttons/Remove");
    Press("Buttons/Yes");
    ASSERT_TRUE(Until([&] { return IsShown("Removed"); }));
    EXPECT_FALSE(IsShown("Confirm/Remove"));
    ASSERT_TRUE(Until([&] { return !IsShown("Removed"); }));
    Settle();
    EXPECT_FALSE(IsShown("Worn/Buttons/Remove")) << "its place is free";
    Close();

    PutOn();
    Seconds(1);
    OfferToReplace();
    Press("Buttons/Yes");
    ASSERT_TRUE(Until([] { return Rune("rune-5")->IsEquiped(); }));
    EXPECT_TRUE(IsShown("Confirm/Replace")) << "the new one pushes the old one out";
    Seconds(0.25);
    Picture("runes-replacing");
    ASSERT_TRUE(Until([&] { return !IsShown("Confirm/Replace"); }));
}

// Nothing leads there any more.
TEST_F(RunesTest, AChoiceThatIsLeftOverOffersOnlyToTakeOff)
{
    Open("frontEnd_rune_actions", {});
    EXPECT_TRUE(IsShown("Buttons/Remove"));
    EXPECT_FALSE(IsShown("Buttons/Sell") || IsShown("Buttons/Swap"));
    ExpectLegible(*this, "rune-actions");
    Tap("Panel/Close");
    EXPECT_NE(TopScreen(), "frontEnd_rune_actions");
}

// There is nothing left to try: the plate as it is takes the place of what the next level would bring.
TEST_F(RunesTest, AtTheHighestLevelThePlateIsDescribed)
{
    Value record = Rune("rune-8")->SerializeDataToDict();
    record.Set("ID", "rune-highest");
    const auto highest = New<RuneItem_R39>(record);
    highest->Level = RuneItem_R39::kMaxLevel;
    PlayerInfoScript::Resources().AddDebugRuneData(highest);
    ASSERT_EQ(Rune("rune-highest"), highest);

    Open("frontEnd_rune_reinforce_popup", {{"rune_item", highest}});
    EXPECT_TRUE(IsShown("Highest/Detail/Buff/1"));
    EXPECT_FALSE(IsShown("Growth/Effects"));
    EXPECT_FALSE(IsShown("Panel/Buttons"));
    ExpectLegible(*this, "runes-highest");
    Close();
    Open("frontEnd_rune_reinforce_popup", {{"rune_item", Rune("rune-8")}});
    EXPECT_FALSE(IsShown("Highest/Detail"));
    EXPECT_TRUE(IsShown("Growth/Effects"));
    EXPECT_TRUE(IsShown("Panel/Buttons"));
}

TEST_F(RunesTest, AFilterFindsWhatOffersAllThatIsAsked)
{
    using Filter = RuneFilterManager_R48;
    Filter filter;
    const auto found = [&] { return filter.GetAllRuneListResult().Count(); };
    filter.SelectDefenseStat(0, true);
    const int guards = found();
    EXPECT_GT(guards, 0);
    for (const Ptr<RuneItem_R39>& rune : filter.GetAllRuneListResult())
        EXPECT_TRUE(rune->data->GetBuffDatas(1, RuneType::Buff, "").Any([](const auto& buff) { return buff->BuffID == "Effect_Guard"; }));
    filter.SelectTierStat(2);
    const int strong = found();
    filter.SelectTierStat(1);
    EXPECT_EQ(found(), guards) << "one of the tiers is enough";
    EXPECT_LT(strong, guards);
    const int rainbow = int(std::size(Filter::gemTypeList)) - 1;
    filter.SelectOffenseMove(rainbow, true);
    EXPECT_EQ(found(), 0) << "none helps moves of all colours";
}

TEST_F(RunesTest, TheFilterCountsEitherPointsOrPercent)
{
    OpenRunes("belt-1");
    Tap("Filter/More");
    const RuneFilterManager_R48& filter = *UIManager::Instance()->GetScreen<RuneInventoryScreen_R39>()->runeFilterManagerR48;
    Press("Boost/Points");
    EXPECT_TRUE(filter.GetActiveStateOfBoostedType(BuffParamType::Absolute));
    Press("Boost/Percent");
    EXPECT_TRUE(filter.GetActiveStateOfBoostedType(BuffParamType::Percent));
    EXPECT_FALSE(filter.GetActiveStateOfBoostedType(BuffParamType::Absolute));
    Press("Foot/Buttons/Clear");
    EXPECT_TRUE(filter.IsEmpty());
}

TEST_F(RunesTest, DotsShowWhomNewBeltsAndRunesWouldHelp)
{
    using Badge = BeltRuneBadge_R39;
    Badge::UpdateBadgeDict();
    EXPECT_FALSE(Badge::ShouldShow(Badge::Location::RosterButton, {})) << "nobody is looked at";
    Badge::MaxWrestlerCheck = 1000;
    Badge::UpdateBadgeDict();
    EXPECT_TRUE(Badge::ShouldShow(Badge::Location::RosterButton, {}));
    EXPECT_TRUE(Badge::ShouldShow(Badge::Location::BeltIndividual, {"belt-4"}));
    Badge::OnOpenInventory(Badge::BadgeType::Belt);
    Badge::OnOpenInventory(Badge::BadgeType::Rune);
    Badge::OnOpenInventory(Badge::BadgeType::SkillRune);
    Badge::UpdateBadgeDict();
    EXPECT_FALSE(Badge::ShouldShow(Badge::Location::RosterButton, {})) << "all of it has been seen";
    Badge::MaxWrestlerCheck = 0;
}

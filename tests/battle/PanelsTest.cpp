/*
 * Fills the panels that explain the rules of a battle with small made-up data, and checks what
 * they say and how they react to toggles, buttons and server replies. Show puts a prefab on a wall
 * of its own, and Texts joins the labels of the latest panel into one string to compare. All tests
 * of the suite share one running game and its player, so each test clears away its panels when it
 * ends.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/Boost.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/rules/panels/BattleScoringRuleTabController.h"
#include "battle/rules/panels/BossAttributeTapController_R46.h"
#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "battle/rules/panels/EnforcerSlotView.h"
#include "battle/rules/panels/RosterStipulationFilterManager_R461.h"
#include "battle/rules/panels/StipulationFilterCategory_R461.h"
#include "battle/rules/StatScalingData.h"
#include "campaign/Chapter_R46.h"
#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/OneGame.h"
#include "tests/support/Picture.h"
#include "tests/support/SampleTables.h"

// The panels stand alone above the home here; in the game the roster and the popups of the rules host them.
class RulePanels : public OneGame<> {
protected:
    static void SetUpTestSuite()
    {
        OneGame::SetUpTestSuite();
        GameControls::Seconds(3); // until the loading screen has faded
        HomeControls::Settle();   // what still arrives would miss the tables that a test replaces
    }
    ~RulePanels() override
    {
        // The panels hang below their walls and go with them. The game outlives the test, so
        // anything left here would still be there for the next one.
        for (const Ref<SceneObject>& wall : m_walls) DestroyNow(wall);
        DestroyNow(m_backdrop);
    }

    // A second call leaves the first panel standing, and its reference stays good until the test
    // ends, but Texts then reads only the new one.
    template <class T>
    T& Show(const std::string& name)
    {
        m_walls.Add(Instantiate(m_backdrop));
        m_panel = Instantiate(Template::Load("Prefabs/Rules/" + name), m_walls.back());
        return *m_panel->GetComponent<T>();
    }
    // All that it says, with "|" after each text. Set SCREENSHOTS to a folder to look at it.
    std::string Texts()
    {
        game.Frames(2);
        KeepPicture(m_panel->GetName());
        std::string texts;
        for (const Ref<Text>& text : m_panel->GetComponentsBelow<Text>()) texts += text->GetText() + "|";
        return texts;
    }
    // Gives the very item that is in the player's list, so it can be looked for there by pointer.
    static Ptr<WrestlerItem> Owned(std::string_view group) { return PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group); }

private:
    Ref<SceneObject> m_backdrop = Template::Read(Json::Parse(R"({"name": "Backdrop", "components": [
        {"class": "Canvas", "sortingOrder": 60}, {"class": "CanvasRayCaster"}, {"class": "Image", "color": "#1B2438"}]})"),
        "backdrop");
    List<Ref<SceneObject>> m_walls;
    Ref<SceneObject> m_panel;
};

// A failure prints the whole text. For that the first argument is evaluated again, so it must be
// something that can be asked twice.
#define EXPECT_SAYS(texts, part) EXPECT_NE((texts).find(part), std::string::npos) << (texts)

TEST_F(RulePanels, TheScoringPageTellsRulesAndStars)
{
    Chapter_R46 chapter;
    chapter.ScoringRules = {"Score_BlackMoves", "Score_Doubles", "Score_RedGems"};
    // Shares of the target of the chosen quest, here 500: 0.1 gives 50, 0.333 gives 166.5, shown
    // as 167, and 0.8 gives 400. Taking the first quest with its 900 would show 90 for the first
    // star.
    chapter.ScoringStar = {0.1f, 0.333f, 0.8f};
    chapter.Quests = {New<Quest_R46>(Quest_R46{"first", 900, 40}), New<Quest_R46>(Quest_R46{"second", 500, 50})};
    Show<BattleScoringRuleTabController>("ScoringPage").Populate(chapter, "second");
    const std::string texts = Texts();
    EXPECT_SAYS(texts, "Make a Bonus gem|+25|");
    EXPECT_SAYS(texts, "Deal 100 damage|+1|");
    EXPECT_SAYS(texts, "Star 1|50|Star 2|167|Star 3|400|");
}

TEST_F(RulePanels, TheAttributePageLeavesOutPlainFoes)
{
    // GemDmg is read by position: the 5 in second place is for red, the -2 in the last is for gems
    // in general, and zeros get no line. The rows are held by a local object, for this test only.
    TableRows rows("StatScalingDataManager_R46", R"([{"ID": "boss", "MaxHP": "10%", "GemDmg": "0,5,0,0,0,0,0,-2"}])", "StatScaling");
    const auto foe = New<WrestlerItem>("SS_1023G", 0);
    foe->statScalingData = StatScalingDataManager_R46::Instance().GetData("boss");
    foe->ActivePerks = {New<Boost>(std::string(), "Rings twice.", 0, WrestlerTier::Bronze, false)};
    // Neither the superstar without scaling nor the empty place may leave a trace in the text.
    Show<BossAttributeTapController_R46>("AttributePage").Populate({Owned("SS_101"), nullptr, foe});
    EXPECT_EQ(Texts(), "Doctor Doorbell|Health|+10%|Gem damage (<color=#FF7A6B>Red</color>)|+5|Gem damage|-2|Rings twice.||");
}

TEST_F(RulePanels, TheFilterKeepsThoseWhoCanScore)
{
    auto& filter = Show<RosterStipulationFilterManager_R461>("ScoreFilter");
    filter.Populate({"Score_BlackMoves", "Score_Win", "Unknown", "Score_Doubles"}, nullptr);
    EXPECT_SAYS(Texts(), "Make a Bonus gem");
    const List<Ref<Toggle>> toggles = filter.GetComponentsBelow<Toggle>();
    // Four rules go in, but only two get a toggle. The test stops on another count, since the
    // toggles are used by index below.
    ASSERT_EQ(toggles.Count(), 2);
    const List<Ptr<WrestlerItem>>& all = PlayerInfoScript::Resources().Wrestlers;
    toggles[0]->SetOn(true);
    const List<Ptr<WrestlerItem>> kept = filter.FilterListByBattleScore(all);
    EXPECT_TRUE(kept.Contains(Owned("SS_101")));
    EXPECT_LT(kept.Count(), all.Count());
    toggles[0]->SetOn(false);
    // With no toggle on, the list comes back whole and in its old order.
    EXPECT_EQ(filter.FilterListByBattleScore(all), all);

    auto& category = Show<StipulationFilterCategory_R461>("FilterCategory");
    std::string heard;
    category.PopulateBossFilterCategory(BossAttributeFilterInfo::Category::MakeGemModifier,
        {{.boostValueStr = "+1"}, {.gemModifier = GemModifier::Strike, .boostValueStr = "+2"}},
        [&](bool, const BossAttributeFilterInfo& chosen) { heard = chosen.boostValueStr; });
    // The toggles stand in the order of the infos, so the second one must report "+2".
    category.GetComponentsBelow<Toggle>()[1]->SetOn(true);
    EXPECT_EQ(heard, "+2");
}

TEST_F(RulePanels, EnforcersCountOnceTheServerHasThem)
{
    const EnforcerSlotData::Boosts boosts{"Destroyer", 0.1f, 0, 0.25f, 0};
    const List<Ptr<EnforcerSlot>> slots{
        New<EnforcerSlot>("Enforcer_Striker", -1, boosts), New<EnforcerSlot>("Enforcer_Anybody", -1, boosts)};
    auto& panel = Show<EnforcerEquipController_R46>("EnforcerPanel");
    panel.Populate(slots, "chapter", true, false);
    EXPECT_FALSE(panel.selectedSlot->basicFilteredWrestlers.Contains(Owned("SS_114")));
    panel.EquipEnforcer(Owned("SS_101"));
    EXPECT_SAYS(Texts(), "Knuckles McButter|+25% score|Free place|");
    game.Press("AutoFill");
    // A new item of the same form is not the same pointer, so the panel has to compare who it is
    // and not which object it is.
    EXPECT_TRUE(panel.IsUsedEnforcer(New<WrestlerItem>(Owned("SS_101")->Form, 0))) << "also after the roster was sent anew";

    game.server.Fail("lk_modular_pve/equip_enforcer/", Fault::NoReply);
    game.Press("Buttons/Confirm");
    // Without a reply the choice stays open: isChanged remains true and the slot itself is still
    // empty. The slots are written only after the server has agreed, so nothing has to be taken
    // back.
    game.Run(61);
    EXPECT_TRUE(panel.isChanged);
    EXPECT_FALSE(slots[0]->equippedWrestler);

    game.server.Heal();
    // The choice was kept through the failure, so confirming again is enough and nobody has to be
    // picked anew.
    panel.OnClickConfirm();
    game.Run(1);
    EXPECT_FALSE(panel.isChanged);
    ASSERT_TRUE(slots[0]->equippedWrestler);
    EXPECT_EQ(slots[0]->equippedWrestler->Form->GroupID(), "SS_101");
    EXPECT_TRUE(slots[1]->isEnhancedBoostActive());

    panel.Populate(slots, "chapter", false, false);
    // The third argument is now false, and then picking an enforcer must not leave a change to be
    // sent.
    panel.EquipEnforcer(Owned("SS_103"));
    EXPECT_FALSE(panel.isChanged) << "not before the chapter is joined";
}

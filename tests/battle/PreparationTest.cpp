#include "app/home/FightModeSelectController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/preparation/CaptchaPopupController.h"
#include "battle/preparation/ConsumableSelectionManager.h"
#include "battle/preparation/ConsumablesSlotController.h"
#include "battle/preparation/ConsumableTileScript.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "campaign/ChapterData.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/input/EventSystem.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionOpponentHealthInfo_r28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "pvp/LKOpponentData.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

class Preparation : public HomeFixture {
public:
    void Prepare(std::string_view questId)
    {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(questId);
        ASSERT_TRUE(quest) << questId;
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        Push("frontEnd_event");
        Settle();
    }
    static bool CanStart() { return FindObject("Foot/Buttons/Fight")->GetComponent<GreyOut>()->GetFactor() == 0; }
    static GameStateData& State() { return PlayerInfoScript::State(); }
};

TEST_F(Preparation, LeadsFromTheFightMenuIntoTheRing)
{
    Tap("Tabs/Fight");
    Press("List/Next");
    ASSERT_TRUE(Reaches("frontEnd_event_info", 15));
    Settle();
    Tap("Panel/Buttons/Go");
    ASSERT_EQ(TopScreen(), "frontEnd_event");
    ASSERT_TRUE(CanStart());
    Picture("preparation");

    Tap("Bar/Back");
    Tap("Panel/Buttons/Go"); // the panel has come back, too
    ASSERT_EQ(TopScreen(), "frontEnd_event");
    Tap("Cards/You/1/Manage");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_ss");
    for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens())
        if (const Ref<CanvasGroup> page = screen->GetComponent<CanvasGroup>(); page && screen->m_PrefabShortName == "frontEnd_circuit")
            EXPECT_EQ(page->GetAlpha(), 0) << "it would be seen behind the superstar";
    Tap("Bar/Back");

    Tap("Cards/You/1/Tile");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    EXPECT_TRUE(UIManager::Instance()->GetScreen<FightModeSelectController>()->rootCanvas()->IsCovered());
    GoBack();

    const Ptr<WrestlerItem> fighter = State().PlayerWrestlers[0];
    Press("Foot/Buttons/Fight");
    EXPECT_TRUE(Until([] { return SceneFlowManager::InBattleScene() && SceneFlowManager::IsCurrentSceneLoaded(); }, 30));
    EXPECT_EQ(PlayerInfoScript::Progress().LastActiveQuest, State().CurrentActiveQuest->ID);
    EXPECT_TRUE(PlayerInfoScript::Resources().Wrestlers.Contains(fighter)) << "the roster's own, never a copy";
}

// What mentors are is told over the preparation alone, and keeps nobody from the ring.
TEST_F(Preparation, TheNewsOfMentorsLeavesTheWayFree)
{
    const std::string news = "frontEnd_Entourage_Welcome_Mentor";
    PlayerLeagueConfigDataManager::Instance().UnlockMentorLeague = 0;
    MiscParams::Instance().EntourageSlotSetIDForMale = ""; // everybody may have one
    UnlockMentorManager::SetFirstTimeUnlockMentor(false);
    Prepare("Q_HRB_001");
    Push("all_rps_popup");
    Settle();
    UnlockMentorManager::SetFirstTimeUnlockMentor(true);
    Seconds(2);
    EXPECT_EQ(TopScreen(), "all_rps_popup") << "its own button would close the news";
    UIManager::Instance()->TopScreen()->Back();
    for (const char* way : {"Buttons/Go", "Panel/Close"}) {
        ASSERT_TRUE(Reaches(news, 5));
        Settle();
        Tap(way);
        ASSERT_EQ(TopScreen(), "frontEnd_event") << way;
        UnlockMentorManager::SetFirstTimeUnlockMentor(true);
    }
    const Ref<UIScreen> preparation = UIManager::Instance()->TopScreen();
    ASSERT_TRUE(Until([] { return !UIManager::Instance()->IsIdle(); }, 5));
    preparation->GetComponent<BattleEntry>()->StartPrepared(); // "Fight" in the moment when it comes
    ASSERT_TRUE(Until([] { return SceneFlowManager::InBattleScene() && SceneFlowManager::IsCurrentSceneLoaded(); }, 30));
    EXPECT_NE(TopScreen(), news);
}

TEST_F(Preparation, EachKindOfMatchHasItsPlaces)
{
    const struct {
        const char* quest;
        int own, foes;
    } cases[] = {{"Q_QXN_001", 1, 1}, {"Q_QXN_005", 2, 2}, {"Q_RLW_008", 3, 3}, {"Q_STD_002", 1, 2}, {"Q_STD_006", 1, 3},
        {"Q_HRB_001", 1, 1}, {"Q_MKT_001", 1, 1}, {"Q_MKT_002", 1, 1}};
    for (const auto& c : cases) {
        Prepare(c.quest);
        Picture(c.quest);
        EXPECT_EQ(LineUp::PlayerSlots(), c.own) << c.quest;
        EXPECT_EQ(LineUp::Opponents().Count(), c.foes) << c.quest;
        List<std::string_view> groups;
        for (const Ptr<WrestlerItem>& wrestler : LineUp::Player()) {
            EXPECT_FALSE(groups.Contains(wrestler->Form->GroupID())) << "twice in the ring";
            groups.Add(wrestler->Form->GroupID());
        }
        EXPECT_EQ(CanStart(), LineUp::Player().Count() == c.own) << c.quest;
        UIManager::Instance()->QueuePop();
        Settle();
    }
}

TEST_F(Preparation, FightLeadsToTheEmptyPlace)
{
    Prepare("Q_QXN_005");
    const Ref<PVEPrepScreenController> screen = UIManager::Instance()->TryGetScreen<PVEPrepScreenController>();
    List<Ptr<WrestlerItem>>& roster = PlayerInfoScript::Resources().Wrestlers;
    const List<Ptr<WrestlerItem>> everybody = std::exchange(roster, {State().PlayerWrestlers[0]});
    screen->OnFocus();
    Settle();
    ASSERT_EQ(LineUp::Player().Count(), 1);
    EXPECT_FALSE(CanStart());
    Picture("empty-place");

    roster = everybody;
    Tap("Foot/Buttons/Fight");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    EXPECT_EQ(screen->SelectedSlot, 2);
    GoBack();
    EXPECT_TRUE(CanStart());
}

// Training somebody chooses him, and after a start no place tells who stood there.
TEST_F(Preparation, TheBestFightsWhoeverWasTrainedLast)
{
    Prepare("Q_HRB_001");
    const LineUp::Team best = LineUp::Player();
    LKResourceData& owned = PlayerInfoScript::Resources();
    owned.SetCurrentWrestler(owned.Wrestlers.Find(
        [&](const Ptr<WrestlerItem>& wrestler) { return LineUp::MayStandIn(0, wrestler, {}) && wrestler->Talent() < best[0]->Talent(); }));
    State().PlayerWrestlers[0] = nullptr;
    LineUp::RelieveStandIns();
    LineUp::FillPlayerSlots();
    EXPECT_EQ(LineUp::Player(), best);
}

TEST_F(Preparation, TellsOfSpecialGems)
{
    Prepare("Q_HRB_005");
    EXPECT_EQ(TextAt("Rule/Words"), "Some gems block the way.");
    EXPECT_EQ(WhereLeads("Difficulty/Rules"), "frontEnd_popup_stipulation_rules");
    EXPECT_EQ(TextAt("Special/Modifier/Text"), "BLOCK: SOME GEMS BLOCK THE WAY.");
}

// Feuds are fought by those whom the player has named for them, against one of the member whom he has claimed.
TEST_F(Preparation, AFeudIsFoughtByItsOwnTeams)
{
    LKResourceData& owned = PlayerInfoScript::Resources();
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const std::string player = PlayerInfoScript::Player().ID;
    const auto team = [](FactionFeudMember member) {
        return New<FactionFeudMatchup>(FactionFeudMatchup{.members = {nullptr, New<FactionFeudMember>(member)}});
    };
    const auto foe = [](const char* id, int health) {
        const auto wrestler = New<WrestlerItem>(id, 1);
        wrestler->SetMaxTalentOnWrestler();
        wrestler->SetCurrentHP(health);
        return wrestler;
    };
    feuds->curFactionFeud = New<FactionFeudData>();
    feuds->curAllianceMatchup = team({.ID = player, .wrestlers = {nullptr, owned.Wrestlers[1], owned.Wrestlers[2]}});
    feuds->curOpponentMatchup =
        team({.ID = "rival", .name = "Rival", .claimedID = player, .wrestlers = {foe("SS_1021B", 0), foe("SS_1171B", 50)}});
    UIManager::Instance()->QueuePush("frontEnd_event", New<ScreenInfo>(ScreenInfo{{"isFactionFeud", true}}));
    Settle();
    Picture("feud");
    const bool isFirst = owned.Wrestlers[1]->Talent() >= owned.Wrestlers[2]->Talent();
    const LineUp::Team best{owned.Wrestlers[isFirst ? 1 : 2]};
    EXPECT_EQ(LineUp::Player(), best) << "not who fights in the campaign";
    owned.SetCurrentWrestler(owned.Wrestlers[isFirst ? 2 : 1]);
    LineUp::RelieveStandIns();
    EXPECT_EQ(LineUp::Player(), best) << "nor who was trained last";
    EXPECT_EQ(State().OpponentWrestler->Form->ID, "SS_1171B") << "the other one has been beaten";
    EXPECT_EQ(TextAt("Stage/TheirName/Name"), "Rival");
    EXPECT_TRUE(CanStart());
    State().PlayerWrestlers[0]->SetCurrentHP(1);
    EXPECT_FALSE(
        PVEPrepScreenController::CheckForWarningMessage(State().PlayerWrestlers[0], nullptr, State().OpponentWrestler, nullptr, nullptr));

    Tap("Cards/You/1/Tile");
    const Ref<RosterInventoryController> roster = UIManager::Instance()->TryGetScreen<RosterInventoryController>();
    ASSERT_TRUE(roster);
    Picture("feud-roster");
    GoBack();
    feuds->curOpponentMatchup = team({.ID = "other", .claimedID = player, .wrestlers = {foe("SS_1021B", 70)}});
    UIManager::Instance()->TryGetScreen<PVEPrepScreenController>()->RedrawFactionFeudData();
    EXPECT_EQ(State().OpponentWrestler->Form->ID, "SS_1021B") << "the player has claimed somebody else";
}

TEST_F(Preparation, WhomAFeudHoldsIsNotPutForwardOnTheRoad)
{
    Prepare("Q_QXN_001");
    const Ptr<WrestlerItem> fighter = State().PlayerWrestlers[0];
    ASSERT_TRUE(fighter);
    fighter->InFactionFeud = true;
    LineUp::FillPlayerSlots();
    EXPECT_EQ(State().PlayerWrestlers[0], fighter) << "no feud goes on";

    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    feuds->curFactionFeud = New<FactionFeudData>();
    feuds->curFactionFeud->endTime = TFUtils::EpochTime() + 600;
    feuds->curAllianceMatchup = feuds->curOpponentMatchup = New<FactionFeudMatchup>(FactionFeudMatchup{.isActive = true});
    LineUp::FillPlayerSlots();
    ASSERT_TRUE(State().PlayerWrestlers[0]);
    EXPECT_NE(State().PlayerWrestlers[0], fighter);
    feuds->curAllianceMatchup = feuds->curOpponentMatchup = nullptr;
    feuds->curFactionFeud = nullptr;
}

// The defenders of a city keep the wounds that the player's team has given them.
TEST_F(Preparation, PlacesOfAnInvasionTakeWhoFitsTheDefender)
{
    const Ref<SceneObject> screen = SceneObject::MakeUI("Invasion", FindObject("frontEnd_home").get());
    InvasionMapSetDefensiveTeam_r28& invasion = screen->AddComponent<InvasionMapSetDefensiveTeam_r28>();
    const auto slot = Instantiate(Template::Load("Prefabs/Preparation/Slot"), screen)->GetComponent<PVEPrepScreenWrestlerSlot>();
    const auto wrestlers = PlayerInfoScript::Resources().Wrestlers;
    const auto oneOf = [&](GenderType gender) {
        return wrestlers.Find([=](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->SSGroup()->Gender() == gender; });
    };
    const Ptr<WrestlerItem> man = oneOf(GenderType::Male), woman = oneOf(GenderType::Female);

    const Ptr<QuestData> forWomen = QuestDataManager::Instance().GetData("Q_HRB_002");
    State().SetActiveQuest(forWomen, forWomen->Chapter()); // looked at before, on the road
    slot->Populate(woman, false, 0);
    EXPECT_FALSE(slot->Wrestler) << "the city belongs to a team";
    EXPECT_EQ(slot->requiredLabel->GetText(), "Men");
    invasion.InvasionElementData = New<InvasionElementData_R28>();
    invasion.InvasionElementData->UpdateData(ValueMap{{"team_id", "Neutral"}});
    const auto foe = New<LKOpponentWrestlerData>();
    foe->ID = woman->Form->ID;
    invasion.selectedOpponent = New<LKOpponentData>(LKOpponentData{.wrestlerData = {foe}});
    slot->Populate(man, false, 0);
    EXPECT_FALSE(slot->Wrestler);
    slot->Populate(woman, false, 0);
    EXPECT_EQ(slot->Wrestler, woman);

    const auto own = New<UserInvasionInfo_R28>();
    own->userTeam->Id = "own:0";
    FactionInvasionManager_R28::Instance()->userInvasion = own;
    const auto city = New<InvasionElementData_R28>(1, 1);
    city->owner_team_id = "foes:0";
    const Ptr<InvasionMapNodeSlotStateData> place = city->GetDefenseSlotData("0", "0");
    const auto isShown = [&](InvasionSlotStatus status, int left) {
        const Value defenders = ValueList{ValueMap{{"ss_id", woman->Form->ID}}};
        place->TeamSlotsData.Set("foes:0", New<InvasionUserSlotData>("", "", InvasionSlotStatus::NA, defenders, 0));
        const auto attack = New<InvasionUserSlotData>("", "", status, Value(), 0);
        attack->mRemainWrestlerHP = {left};
        place->TeamSlotsData.Set("own:0", attack);
        slot->InvasionPopulate(woman, true, place);
        return slot->invasionHealth->HealthInfoObject->IsActiveItself();
    };
    EXPECT_TRUE(isShown(InvasionSlotStatus::Battle, 1));
    EXPECT_FALSE(isShown(InvasionSlotStatus::Battle, 0));
    EXPECT_FALSE(isShown(InvasionSlotStatus::Defeated, 1));
}

TEST_F(Preparation, TheInjuredStayOutAndTheWeakAreWarned)
{
    Prepare("Q_QXN_001");
    const Ptr<WrestlerItem> fighter = State().PlayerWrestlers[0], foe = State().OpponentWrestlers[0];
    bool goesOn = false;
    auto ask = [&] {
        return PVEPrepScreenController::CheckForWarningMessage(fighter, nullptr, foe, nullptr, [&goesOn] { goesOn = true; });
    };
    auto& warnings = PlayerInfoScript::Player().DisableWarnings;

    fighter->SetCurrentHP(fighter->HP());
    EXPECT_FALSE(ask());
    fighter->SetCurrentHP(fighter->HP() / 4);
    EXPECT_TRUE(ask());
    Settle();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_TRUE(goesOn);

    Tap("Foot/Buttons/Fight");
    UIManager::Instance()->QueuePop(); // he leaves before he answers
    Settle();
    SimplePopupController::Instance()->OnClickYes();
    Seconds(3);
    EXPECT_FALSE(SceneFlowManager::InBattleScene());
    warnings[size_t(LKPlayerData::DisableWarningType::Health)] = true;
    EXPECT_FALSE(ask()) << "the player did not want to hear it again";
}

TEST_F(Preparation, FightHealsTheInjuredFirst)
{
    Prepare("Q_QXN_001");
    const Ptr<WrestlerItem> fighter = State().PlayerWrestlers[0];
    server.Change([](Value& player) {
        for (Value& record : player["superstars"].List()) record.Set("HPInjuredTime", TFUtils::EpochTimeUint());
    });
    fighter->HPInjuredTime = TFUtils::EpochTimeUint();
    LKResourceData& resources = PlayerInfoScript::Resources();
    const int packs = resources.HealthPack();
    resources.ConsumeCurrencyFromInventoryLocal("HealthPack", packs, nullptr);
    Tap("Foot/Buttons/Fight");
    EXPECT_FALSE(IsShown("Buttons/Yes")) << "nobody has to buy any";
    Tap("Buttons/Ok");
    resources.AddHealthPackLocal(packs, nullptr);
    Press("Foot/Buttons/Fight");
    EXPECT_TRUE(Until([] { return IsShown("Buttons/Yes"); }));
    EXPECT_TRUE(ReadingPause::IsForAll()) << "no pack is used before he has read of it";
    Press("Buttons/Yes");
    WaitForBattle();
    EXPECT_EQ(resources.HealthPack(), packs - 1);
}

TEST_F(Preparation, ASecondTapOnAHealthPackDoesNotHitTheTileBelow)
{
    const uint32_t now = TFUtils::EpochTimeUint();
    server.Change([now](Value& player) {
        for (Value& record : player["superstars"].List()) record.Set("HPInjuredTime", now);
    });
    for (const Ptr<WrestlerItem>& each : PlayerInfoScript::Resources().Wrestlers) each->HPInjuredTime = now;
    Prepare("Q_QXN_001");
    const Ref<SceneObject> heal = FindObject("Cards/You/1/Health/Heal"), tile = FindObject("Cards/You/1/Tile");
    EXPECT_EQ(heal->GetTag(), "Costs") << "nor does a hasty finger hit it on the page that has just come";
    Press("Cards/You/1/Health/Heal");
    ASSERT_TRUE(Until([&] { return !heal->IsActive(); }));
    EXPECT_FALSE(EventSystem::Current().GetModule().HearsPress(tile, ToScreenPoint(*heal)));
}

TEST_F(Preparation, AHealthPackIsBoughtAndUsedAtOnce)
{
    const uint32_t now = TFUtils::EpochTimeUint();
    server.Change([now](Value& player) {
        for (Value& record : player["superstars"].List()) record.Set("HPInjuredTime", now);
        player["currencies"].Set("HealthPack", 0);
    });
    for (const Ptr<WrestlerItem>& each : PlayerInfoScript::Resources().Wrestlers) each->HPInjuredTime = now;
    PlayerInfoScript::Resources().SetCurrency("HealthPack", 0);
    Prepare("Q_QXN_001");
    const Ptr<WrestlerItem> fighter = State().PlayerWrestlers[0];
    ASSERT_TRUE(fighter->IsInjured());
    Tap("Cards/You/1/Health/Heal");
    Picture("health-pack");
    Press("Panel/Buy");
    EXPECT_TRUE(Until([&] { return !fighter->IsInjured(); }));
    EXPECT_EQ(PlayerInfoScript::Resources().HealthPack(), 0);
}

TEST_F(Preparation, TheMapTellsOfItsQuestsFirst)
{
    const auto node = New<MapNodeClass>();
    auto show = [&](std::string_view questId) {
        node->Quest = QuestDataManager::Instance().GetData(questId);
        PlayerInfoScript::State().SetActiveQuest(node->Quest, node->Quest->Chapter());
    };
    show("Q_QXN_005");
    UIManager::Instance()->QueuePush("frontEnd_event_info", New<ScreenInfo>(ScreenInfo{{"MapNodeData", node}}));
    Settle();
    const Ref<PVEQuestInfoTileScript> panel = UIManager::Instance()->TryGetScreen<PVEQuestInfoTileScript>();
    ASSERT_TRUE(panel);
    Picture("quest-panel");
    EXPECT_TRUE(panel->IsQuestSelected("Q_QXN_005"));
    panel->OnClickGo();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_event_info") << "it is locked";

    panel->CloseEventInfo(false);
    Settle();
    EXPECT_FALSE(panel->IsQuestSelected("Q_QXN_005"));
    show("Q_QXN_001");
    node->ProgressionStatus = MapProgression::Unlocked;
    panel->PopulatePVEPrep(node);
    Settle();
    Tap("Buttons/Go");
    EXPECT_EQ(TopScreen(), "frontEnd_event");
}

TEST_F(Preparation, ConsumablesComeAlongOnceTheyAreConfirmed)
{
    WaitForLeague();
    Prepare("Q_QXN_001");
    Tap("Content/Props");
    ASSERT_EQ(TopScreen(), "frontEnd_consumables_slot");
    Picture("consumables");
    const List<std::string>& chosen = PlayerInfoScript::Player().SelectedConsumableIDs;
    const Ref<ConsumablesSlotController> screen = UIManager::Instance()->TryGetScreen<ConsumablesSlotController>();
    screen->PickOwned("Smelling_Salts");
    EXPECT_FALSE(chosen.Contains("Smelling_Salts")) << "not confirmed yet";
    Tap("Buttons/Confirm");
    EXPECT_EQ(TopScreen(), "frontEnd_event");
    EXPECT_TRUE(chosen.Contains("Smelling_Salts"));

    ConsumableSelectionManager::CleanSelectedConsumables();
    ConsumableSelectionManager::AutoEquipConsumables();
    EXPECT_TRUE(chosen.Contains("Smelling_Salts")) << "the confirmed choice comes back";
    EXPECT_EQ(chosen.Count(), ConsumableSelectionManager::kPlaces);

    bool goesOn = false; // a lobby waits for the choice
    UIManager::Instance()->QueuePush("frontEnd_consumables_slot",
        New<ScreenInfo>(ScreenInfo{{"from_lobby_screen", true}, {"joined_wrestler", PlayerInfoScript::Resources().Wrestlers[0]},
            {"continue_action", Callback<>([&] { goesOn = true; })}}));
    Settle();
    EXPECT_FALSE(UIManager::Instance()->TryGetScreen<ConsumablesSlotController>()->places[0]->warningIcon->IsActive())
        << "smelling salts help everybody";
    Tap("Buttons/Confirm");
    EXPECT_TRUE(goesOn);
}

TEST_F(Preparation, WhoFightsTheSameMatchAllDayIsAskedForPictures)
{
    Prepare("Q_QXN_001");
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    EXPECT_FALSE(PVEPrepScreenController::CheckToShowCaptcha(nullptr));
    for (int battle = 0; battle < 30; ++battle) CaptchaPopupController::CountBattle(quest);
    bool goesOn = false;
    ASSERT_TRUE(PVEPrepScreenController::CheckToShowCaptcha([&goesOn] { goesOn = true; }));
    Settle();
    Picture("captcha");
    const Ref<CaptchaPopupController> quiz = UIManager::Instance()->TryGetScreen<CaptchaPopupController>();
    ASSERT_TRUE(quiz);
    for (int tries = 0; tries < 500 && !goesOn; ++tries) quiz->OnClickPicture(tries % quiz->pictures.Count());
    EXPECT_TRUE(goesOn);
    EXPECT_FALSE(CaptchaPopupController::ShouldVerifyCaptcha(quest));
}

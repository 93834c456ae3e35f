/*
 * Plays the matches of a table and checks that the steps named in each row really come out of the
 * battle server's match. For every row the client's state is filled as if the player had chosen
 * that quest, the client writes its battle info as JSON, and matches are built from that with one
 * seed after another. Steps seen in the frames are struck from a set, and whatever remains after
 * the last seed is a failure. The client's state outlasts a row, so the helper has to set again
 * what an earlier row may have left.
 */
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "battle/session/BattleInfo.h"
#include "battle/session/BattleSteps.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/battle/Match.h"
#include "localserver/SampleContent.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/OneGame.h"

#include <set>

using namespace BattleServer;
using enum Steps;

namespace {

struct Intent {
    UserActions type;
    const char* data = "";
};

// A match that a player meets on the road, and what there is to see in it. To look at one: ./play --battle SETUP, with its quest in it.
struct Meeting {
    const char *quest, *why; // and who or what brings the steps
    // Goes into a set, so neither order nor repetition counts, and the steps need not come in the
    // same match.
    std::vector<Steps> steps;
    // Read twice: handed to the game's server before the client asks for its data, and parsed by
    // the test for the match itself. A seed written here is overwritten.
    const char* setup = "{}";
    std::vector<Intent> first = {}; // before the computer takes over for the player
    // The team is at most five numbers, each of which gets "SS_" in front. A row that names a book
    // must write out the fields before it too, as the values go by position.
    const char *team = "101,114,121", *book = "";
};
const Meeting kMeetings[] = {
    // ---- The Harbour Nights
    {"Q_HRB_001", "Loopy Lorraine takes special gems away; the makers hear when she finds too few", {PZBlockSetOwner, SendAnalytics},
        R"({"level": 20, "meters": 1, "gems": [[0, 0, "Strike", 9]]})"},
    {"Q_HRB_002", "Ella Bow steps on toes, and her holds end by themselves or by a tap",
        {ShowBleedEffect, GenericSubmission_Start, GenericSubmission_ShowBanner, GenericSubmission_Break}, R"({"meters": 1})"},
    {"Q_HRB_002", "who is nearly beaten gives up in a hold, and may go on", {GenericSubmission_Tap, ShowResurrectionPopup, OnResurrect},
        R"({"meters": 1, "health": [12, 100]})"},
    {"Q_HRB_003", "Sergeant Soup has a snack; smelling salts help even on the mat",
        {ShowRecurringEffect, TriggerUseConsumable, PinHPChange}, R"({"meters": 1, "health": [40, 60], "marker": 1})",
        {{UserActions::UseAutoPlay}, {UserActions::UseConsumable, "1"}}},
    {"Q_HRB_004", "women and men share a tag team", {CheckMiscGenderTagAnimation, UpdateTagCounter}, "{}",
        {{UserActions::SwitchTag, "0,1"}}},
    {"Q_HRB_005", "Knotty Norbert puts on fresh socks", {ShowDamageBooseEffect}, R"({"meters": 1})"},
    {"Q_HRB_007", "Greta Gravel asks for the next one; ice cracks", {PlayForceTagAnimation, InstantiateGemMatchFX}, R"({"meters": 1})"},
    {"Q_HRB_009", "Big Mortgage's gems count down", {UpdateGemModCounter}, R"({"meters": 1})"},
    // ---- The Night Market
    {"Q_MKT_005", "Mama Mammoth and Banana Pierre drink coffee", {ShowStampEffectNonBoard, ShowFillAbilityTextEffect}, R"({"meters": 1})"},
    {"Q_MKT_002", "Whoopee Wanda turns the tables", {BoardSwapRow}, R"({"meters": 1})"},
    {"Q_MKT_003", "Pickpocket Pam has trained herself", {ShowMPDeductStatus}, R"({"meters": 1})"},
    {"Q_MKT_006", "Madame Maybe sets alarm clocks", {SpawnSCGTurnCountVFX, SpawnSCGTurnEndVFX}, R"({"meters": 1})"},
    {"Q_MKT_007", "Diva Dishwasher tells a long story", {SkipTurn}, R"({"meters": 1})"},
    {"Q_MKT_009", "Golden Gustavo ends with his own finisher", {PlayPremove}, R"({"meters": 1})"},
    {"Q_MKT_008", "Greta Gravel trains Monday Morgan", {ShowReflectDamageStatusMessage}},
    // ---- The Mountain Railway
    {"Q_RLW_001", "The Left Turn turns everything else, too", {BoardSwapColumn}, R"({"meters": 1})"},
    {"Q_RLW_003", "The Wardrobe takes only so much", {ShowDamageCappingStatus}},
    {"Q_RLW_005", "Mister Mumbles hides behind a tray",
        {SetShield, UpdateShieldProgressBar, ShowShieldTriggeredMessage, ShowMoveDamageReduction}, R"({"meters": 1})"},
    {"Q_RLW_009", "Gravity's Nephew wears the caretaker's belt: a critical hit makes dizzy",
        {TriggerProcbaseEffect, ShowBoostIconMessage_R41, ShowGemDamageReductionStatus}, R"({"force": ["critical"]})"},
    // ---- The Television Studio
    {"Q_STD_001", "Glitter Gary's belt paints gems and polishes them",
        {CreateGemColor, UpdateGemColorIcon, UpdateAllCreateGemColorIcon, PZBlockSetGemModifier_ChanceToCreateGemMod}},
    {"Q_STD_003", "Salto Sally works overtime", {ModifyCountdown}, R"({"meters": 1})"},
    {"Q_STD_004", "it snows", {TriggerSnowfallEffectVFX}},
    {"Q_STD_005", "Forklift Fred gives encores",
        {ShowEffectExtraTurnBattleMessage, ShowActiveEffectExtraTurnR39, ShowExtraTurnBanner, HideEffectExtraTurnBattleMessage},
        R"({"force": ["extra turn"]})"},
    // ---- The server's own books
    {"Q_CUP_001", "points decide", {AddBattleScore, TriggerScoringMatchWin, ScoringMatchPinWinCountdown}, R"({"health": [100, 100]})", {},
        "101,114,121", "Cup-1"},
    {"Q_HGL_001", "time runs out", {SetWGTEndBattleTime}, "{}", {}, "101,114,121", "Hourglass-1"},
    // ---- Any match
    {"Q_HRB_001", "a move asks for gems, and marks them until they have changed", {UseAbility, ShowAbilityUserInput, DestroyStampsOnBoard},
        R"({"meters": 1, "moves": ["SmallPrint"]})", {{UserActions::UseAbility, "0,0"}, {UserActions::AbilityUserInputConfirm, "1,1,2,1"}}},
    {"Q_HRB_001", "the game asks for the battle as it stands, as it does over a new connection",
        {RestoreGemBoardInfo, RestoreSetHP, RestoreAbilityMetter, RestorePlayerState, RestoreSetTurnIndex}, "{}",
        {{UserActions::ReconnectNormalBattle}}},
};

} // namespace

class StepsOfMatches : public OneGame<> {
protected:
    // What the game says of this match to the battle server.
    Value SaidOf(const Meeting& meeting)
    {
        game.server.NextBattle(meeting.setup);
        Multiplayer::GetWrestlers()->Execute();
        Multiplayer::GetNewPVEData()->Execute();
        // Gives the two requests time to be answered before the quest is looked up.
        Game::Seconds(0.2);
        GameStateData& state = PlayerInfoScript::State();
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(meeting.quest);
        // Without this an unknown quest would be a null access in the next line.
        if (!quest) return ValueMap{};
        state.SetActiveQuest(quest, quest->Chapter());
        // Gets no argument and has to find the quest in the state, so it comes after
        // SetActiveQuest.
        PlayerInfoScript::Instance()->UpdateOpponentWrestler();
        // A new list, so nobody from the last row's team stays. "101,114,121" fills places 0 to 2
        // and leaves 3 and 4 empty.
        state.PlayerWrestlers = List<Ptr<WrestlerItem>>(5);
        size_t slot = 0;
        for (const std::string& number : Split(meeting.team, ','))
            state.PlayerWrestlers[slot++] = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_" + number);
        // Smelling_Salts stands at index 1; the row that uses a consumable sends "1".
        PlayerInfoScript::Player().SelectedConsumableIDs = {"", "Smelling_Salts"};
        const Ptr<Book_R46> book = PVEUtils_R46::GetBookById(meeting.book);
        // Set to null where there is no book; otherwise the chapter of Hourglass-1 would still
        // hold for the rows after it.
        PlayerInfoScript::Books().currentChapter = book ? PVEUtils_R46::GetChapterById(book, 0, quest->Chapter()->ID) : nullptr;
        BattleInfo said;
        // Takes no arguments either, and gathers what was set above, so it must come last.
        said.PopulateBattleInfoData();
        return Json::Parse(said.ToJson());
    }
};

// No step is known only to the tests: each comes in a match of the sample content.
TEST_F(StepsOfMatches, EachIsMetOnTheRoad)
{
    const SampleContent content;
    for (const Meeting& meeting : kMeetings) {
        SCOPED_TRACE(std::string(meeting.quest) + ": " + meeting.why);
        std::set<Steps> left(meeting.steps.begin(), meeting.steps.end());
        // Erasing a step that is not in the set does nothing, so unlisted and repeated steps need
        // no check.
        const auto see = [&](const Frame& frame) {
            for (const BattleAction& action : frame.data.battleaction())
                for (const BattleStep& step : action.battlestep()) left.erase(Steps(step.step()));
        };
        const Value said = SaidOf(meeting);
        // Some steps hang on chance, so up to 100 matches are tried. What is found adds up over
        // the seeds: one step may come with seed 1 and the next with seed 7.
        for (int seed = 1; seed <= 100 && !left.empty(); ++seed) {
            BattleSetup setup = BattleSetup::Read(meeting.setup);
            // Must follow Read, which makes the whole setup anew for each seed.
            setup.seed = unsigned(seed);
            Match match(content, said, setup);
            see(match.Begin());
            // Sent in full for every seed, before the loop below first asks whether the match is
            // over.
            for (const Intent& intent : meeting.first)
                for (const Frame& frame : match.Answer(intent.type, intent.data)) see(frame);
            // At most 60 answers, so a match that does not end cannot hang the test. A match that
            // waits for a revival gets Resurrect instead of another automatic turn.
            for (int turn = 0; turn < 60 && !match.IsOver() && !left.empty(); ++turn)
                for (const Frame& frame : match.Answer(match.AwaitsRevival() ? UserActions::Resurrect : UserActions::UseAutoPlay, ""))
                    see(frame);
        }
        // Does not stop the test, so one run names all missing steps of all rows, each with its
        // quest from the trace.
        for (const Steps step : left) ADD_FAILURE() << NameOf(step) << " does not come";
    }
}

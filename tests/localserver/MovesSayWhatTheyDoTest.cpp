// What a move's words promise, beside what the battle server makes of it.
#include "battle/session/BattleSteps.h"
#include "engine/core/Text.h"
#include "localserver/battle/Match.h"
#include "localserver/battle/Moves.h"
#include "localserver/SampleContent.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <algorithm>

using namespace BattleServer;

namespace {

// All numbers of a text, the smallest first.
std::vector<int> NumbersOf(const std::string& text)
{
    std::vector<int> numbers;
    for (size_t i = 0; i < text.size(); ++i) {
        if (!std::isdigit(static_cast<unsigned char>(text[i]))) continue;
        int number = 0;
        for (; i < text.size(); ++i) {
            const bool isMark =
                (text[i] == ',' || text[i] == '.') && i + 1 < text.size() && std::isdigit(static_cast<unsigned char>(text[i + 1]));
            if (isMark) continue;
            if (!std::isdigit(static_cast<unsigned char>(text[i]))) break;
            number = 10 * number + (text[i] - '0');
        }
        numbers.push_back(number);
    }
    std::ranges::sort(numbers);
    return numbers;
}

// A move of the user's, used once against somebody who neither dodges nor hits by luck.
struct Use {
    Use(const SampleContent& content, const std::string& id, int level, int dodges = 0)
        : match(content, Said(id, level),
              BattleSetup::Read(R"({"meters": 1, "health": [50, 100], "force": ["bleed"], "gems": [[0, 0, "Strike", 9],
            [3, 0, "Strike", 9], [6, 0, "Strike", 9], [1, 2, "Strike", 9], [4, 2, "Strike", 9], [7, 2, "Strike", 9], [5, 4, "Countdown", 3]],
            "board": ["KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "RRGRKRBG"]})"))
    {
        match.Begin();
        for (Side& side : match.sides)
            for (Fighter& fighter : side.fighters) {
                fighter.critGemChance = fighter.dodgeGemChance = fighter.critMoveChance = fighter.dodgeMoveChance = 0;
                if (&side == &match.sides[kOpponent]) fighter.dodgeMoveChance = dodges;
            }
        Move& move = match.InRing(kUser).moves[0];
        for (Move& other : match.InRing(kUser).moves)
            if (&other != &move) other.filled = 0; // so that it can be charged
        if (move.isDefensive) match.pin = Pin{.side = kUser, .gauge = 1000000, .total = 1000000};
        See(match.Answer(UserActions::UseAbility, "0,0"));
        const std::optional<Choice> choice = Moves::ChoiceFor(match.InRing(kUser).moves[0]);
        if (!choice) return;
        std::string picked;
        int left = choice->count;
        for (Cell cell : Moves::Eligible(match, kUser, *choice)) {
            const bool isTaken = choice->kind == Choice::Rows || choice->kind == Choice::Columns || choice->kind == Choice::Areas;
            if (left-- > 0) picked += (picked.empty() ? "" : ",") + std::to_string(cell.column) + "," + std::to_string(cell.row);
            if (isTaken) break;
        }
        See(match.Answer(UserActions::AbilityUserInputConfirm, picked));
    }
    static Value Said(const std::string& id, int level)
    {
        const auto superstar = [&](const char* who, const std::string& move) {
            return ValueMap{{"ID", who}, {"Level", 30}, {"StartedRarity", 6}, {"Loadout", ValueList{move, "WetFloor", "GroundShake"}},
                {"AbilityIDs", ValueList{move + ":" + std::to_string(level)}}};
        };
        return ValueMap{{"randomSeed", 7}, {"playerWrestlersList", ValueList{superstar("SS_1016G", id)}},
            {"opponentWrestlersList", ValueList{superstar("SS_1046G", "PaperCut"), superstar("SS_1036G", "PaperCut")}}};
    }
    void See(const std::vector<Frame>& frames)
    {
        for (const Frame& frame : frames)
            for (const BattleAction& action : frame.data.battleaction())
                for (const BattleStep& step : action.battlestep()) steps.emplace_back(Steps(step.step()), Split(step.data(), ','));
    }

    // A field of the so-and-so-many-th step of its kind; -1 without one.
    int Told(Steps step, size_t field, int number = 0) const
    {
        for (const auto& [name, data] : steps)
            if (name == step && number-- == 0) return field < data.size() ? std::atoi(data[field].c_str()) : -1;
        return -1;
    }
    int Damage() const { return Told(Steps::PlaySSMoveAnimation, 2); }
    int Cells() const // on which it has landed
    {
        for (const auto& [name, data] : steps)
            if (name == Steps::ShowStampEffect) return int(data.size() - 7) / 2;
        return 0;
    }
    int HealthLostAfter(Steps step) const
    {
        bool isAfter = false;
        for (const auto& [name, data] : steps) {
            isAfter = isAfter || name == step;
            if (isAfter && name == Steps::ShowHealthBarDamageText && data[0] == "1") return std::atoi(data[1].c_str());
        }
        return -1;
    }

    Match match;
    std::vector<std::pair<Steps, List<std::string>>> steps;
};

struct Promise {
    std::string_view routine;
    std::vector<int> (*kept)(const Use& use);
};
const Promise kPromises[] = {
    {"ModifyRandomGems", [](const Use& use) { return std::vector{use.Damage(), use.Cells()}; }},
    {"ChooseGemsAndModify", [](const Use& use) { return std::vector{use.Damage(), use.Cells()}; }},
    {"SwapRandomGemsByColor", [](const Use& use) { return std::vector{use.Damage(), use.Cells()}; }},
    {"DestroyNumColorGems", [](const Use& use) { return std::vector{use.Damage(), use.Cells()}; }},
    {"DestroyRandomGems", [](const Use& use) { return std::vector{use.Damage(), use.Cells()}; }},
    {"KickoutAndSwapRandomGems", [](const Use& use) { return std::vector{use.Cells()}; }},
    {"ChooseRowAndDestroy", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"ChooseColumnAndModify", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"ChooseAreaAndDestroy",
        [](const Use& use) {
            return std::vector{use.Damage(), use.Told(Steps::ShowAbilityUserInput, 4), use.Told(Steps::ShowAbilityUserInput, 5)};
        }},
    {"GenericSubmission",
        [](const Use& use) {
            return std::vector{use.Damage(), use.Told(Steps::GenericSubmission_Start, 2), use.Told(Steps::PZBlockSetGemModifier, 3),
                use.HealthLostAfter(Steps::GenericSubmission_Start)};
        }},
    {"Heal", [](const Use& use) { return std::vector{-use.Told(Steps::ShowHealthBarDamageText, 1)}; }},
    {"ChangeMPByColorForHeal",
        [](const Use& use) {
            return std::vector{use.Damage(), use.match.InRing(kUser).lasting.at(0).amount, use.Told(Steps::ShowRecurringEffect, 2)};
        }},
    {"ChanceToCauseBleed",
        [](const Use& use) {
            return std::vector{use.Damage(), use.match.InRing(kUser).moves[0].Number(1), use.match.InRing(kOpponent).lasting.at(0).amount,
                use.Told(Steps::ShowBleedEffect, 2)};
        }},
    {"SkipNumberOfTurns", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"ModifyDamageByColor",
        [](const Use& use) {
            return std::vector{use.Damage(), use.Told(Steps::ShowDamageBooseEffect, 2), use.Told(Steps::ShowDamageBooseEffect, 4)};
        }},
    {"ChargeAbility", [](const Use& use) { return std::vector{use.Told(Steps::ShowFillAbilityTextEffect, 2)}; }},
    {"DepleteAbility", [](const Use& use) { return std::vector{use.Damage(), -use.Told(Steps::ShowFillAbilityTextEffect, 2)}; }},
    {"MovePinMeter",
        [](const Use& use) { return std::vector{use.Damage(), use.Told(Steps::PinMoveMeter, 0, 1) - use.Told(Steps::PinMoveMeter, 0)}; }},
    {"ForceTag", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"ModifyCountdown", [](const Use& use) { return std::vector{use.Damage(), use.Told(Steps::ModifyCountdown, 1)}; }},
    {"Kickout", [](const Use&) { return std::vector<int>(); }},
    {"ChooseGemsToSteal", [](const Use& use) { return std::vector{use.Damage(), use.Told(Steps::ShowAbilityUserInput, 1)}; }},
    {"SwapRows", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"SwapColumns", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"RandomizeGems", [](const Use& use) { return std::vector{use.Damage()}; }},
    {"Finisher", [](const Use& use) { return std::vector{use.Damage()}; }},
};

} // namespace

TEST(MovesInTheRing, DoWhatTheySay)
{
    TestRun run;
    LoadSampleTables();
    const SampleTexts texts;
    const SampleContent content;
    for (const Value& row : content.Table("Ability").List()) {
        const std::string id = row["ID"].Text();
        if (id.starts_with("Finisher") && id != "Finisher101") continue; // they are alike
        const Value script = content.Row("AbilityTriggerScript", id);
        const std::string routine = id.starts_with("Finisher") ? "Finisher" : script["A0"].Text();
        const auto promise = std::ranges::find(kPromises, routine, &Promise::routine);
        ASSERT_NE(promise, std::end(kPromises)) << "add what " << routine << " promises to kPromises";
        for (int level = 1; level <= 15; ++level) {
            const Use use(content, id, level);
            std::vector<int> kept = promise->kept(use);
            const std::string made = script.Contains("B2") ? script["B2"].Text() : "";
            if (made == "Strike" || made == "Multiplier" || made == "Heal" || made == "Trap") // how strong the new gems are
                kept.push_back(use.Told(Steps::PZBlockSetGemModifier, 3));
            std::ranges::sort(kept);
            const AbilityItem item(AbilityDataManager::Instance().GetData(id), level, 0, 6, false);
            const std::string text = const_cast<AbilityItem&>(item).GetParsedDescription();
            EXPECT_EQ(NumbersOf(text), kept) << id << " at level " << level << ": " << text;
        }
    }
}

TEST(MovesInTheRing, DoNothingToWhoDodges)
{
    TestRun run;
    const SampleContent content;
    const struct {
        const char* move;
        Steps effect;
    } cases[] = {{"BearHug", Steps::GenericSubmission_Start}, {"LongStory", Steps::ShowRecurringEffect},
        {"StubbedToe", Steps::ShowBleedEffect}, {"NextPlease", Steps::PlayForceTagAnimation},
        {"Paperwork", Steps::ShowFillAbilityTextEffect}};
    for (const auto& [move, effect] : cases)
        for (const int dodges : {0, 100}) {
            const Use use(content, move, 1, dodges);
            const bool hasCome = std::ranges::any_of(use.steps, [&](const auto& step) { return step.first == effect; });
            EXPECT_EQ(hasCome, dodges == 0) << move;
        }
}

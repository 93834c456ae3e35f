// Whom a regular sends into the ring, and how he fares.
#include "tests/weeks/Regular.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/BattleSocket.h"
#include "localserver/people/Lineup.h"
#include "localserver/Roster.h"

#include <algorithm>

using namespace BattleServer;

// ---- The road

static const std::string kChapters[] = {"Q_QXN_00", "Q_HRB_00", "Q_MKT_00", "Q_RLW_00", "Q_STD_00", "Q_CAP_00"};
static std::string Suffix(int difficulty) { return difficulty ? "_" + std::to_string(difficulty) : ""; }

bool Regular::IsDone(const Place& place, int stars) const
{
    const Value* done = m_player.Find("quests" + Suffix(place.difficulty));
    return done && AmountIn(*done, place.quest) >= stars;
}

// A chapter's harder road is open once all its stars are won on the easier one.
Regular::Place Regular::NextOnRoad() const
{
    constexpr int kLeagues[] = {1, 3, 6}, kAllStars = 3;
    Place best;
    for (int difficulty = 0; difficulty < 3 && AmountIn(m_player["league"], "id") >= kLeagues[difficulty]; ++difficulty)
        for (const std::string& chapter : kChapters) {
            for (int number = 1; difficulty > 0 && number <= 9; ++number)
                if (const Place below{chapter + std::to_string(number), difficulty - 1}; !IsDone(below, kAllStars))
                    return IsDone(below) ? below : best;
            for (int number = 1; number <= 9; ++number)
                if (const Place here{chapter + std::to_string(number), difficulty}; !IsDone(here)) {
                    const auto lost = m_lost.find(here.quest + Suffix(difficulty));
                    if (difficulty == 2 || lost == m_lost.end() || lost->second < 2) return here;
                    best = here;
                    break;
                }
            if (!best.quest.empty()) break; // he tries the next harder road for a change
        }
    return best;
}

// The class of a colour whose points are missing, or the last match that he has not lost today.
Regular::Place Regular::ToPractise()
{
    static const std::string kColors[] = {"Black", "Red", "Blue", "Green", "Yellow", "Purple"};
    for (int i = 0; i < 6 && AmountIn(m_player["league"], "id") >= 2; ++i)
        if (const int turn = (m_fought + i) % 6; m_dry.contains(kColors[turn])) return {"Q_EVE_00" + std::to_string(turn + 1)};
    Place last{kChapters[0] + "1"};
    for (int difficulty = 0; difficulty < 3; ++difficulty)
        for (const std::string& chapter : kChapters)
            for (int number = 1; number <= 9; ++number)
                if (const Place here{chapter + std::to_string(number), difficulty};
                    IsDone(here) && !m_lost.contains(here.quest + Suffix(difficulty)) &&
                    m_content.Row("Quest", here.quest)["A2"].Text() == "Single")
                    last = here;
    return last;
}

// ---- Whom he sends

double Regular::HealthOf(const Value& superstar) const
{
    const int64_t changed = AmountIn(superstar, "HPUpdatedTime"), hurt = AmountIn(superstar, "HPInjuredTime");
    if (changed == 0 && hurt == 0) return 1;
    const Value row = RowOf(Plain(), superstar);
    const double inASecond = row["E4"].To<double>() / row["B1"].To<double>();
    const int64_t injury = 60 * int64_t(Tables(m_content, 0).Tunable("InjuryTimeInMin_" + row["A0"].To<std::string>() + "Star", 0));
    if (hurt > 0) return std::clamp(inASecond * double(m_now - hurt - injury), 0.0, 1.0);
    const double left = AmountIn(superstar, "CurrentHP") / double(FighterOf(Plain(), superstar).ownMaximum);
    return std::clamp(left + inASecond * double(m_now - changed), 0.0, 1.0);
}

bool Regular::MayStandAgainst(const Value& superstar, const Value& foe, const std::string& needs, const std::vector<Value>& others) const
{
    const bool isWoman = AmountIn(m_content.Row("SSGroup", m_content.Row("Wrestler", foe["ID"].Text())["E8"].Text()), "Gt") != 0;
    if (IsFemale(superstar) != isWoman || (!needs.empty() && RowOf(Plain(), superstar)["A1"].Text() != needs)) return false;
    return std::ranges::none_of(others, [&](const Value& other) { return other["UniqueID"] == superstar["UniqueID"]; });
}

void Regular::Heal(const Value& superstar)
{
    if (HealthOf(superstar) < 0.8 && Has("HealthPack") > 0)
        Ask("lk_superstars/r9/superstar/heal_max/", {{"wrestler_id", RowOf(Plain(), superstar)["ID"]}});
}

// The best who may; a tired one is healed, or has a rest while somebody nearly as good fights.
Value Regular::ChooseFor(const Value& foe, const std::string& needs, const std::vector<Value>& others)
{
    Value best;
    for (const Value& superstar : ByTalent()) {
        if (!MayStandAgainst(superstar, foe, needs, others)) continue;
        if (!best) Heal(superstar);
        if (IsFit(superstar) && (!best || TalentOf(superstar) * 20 > TalentOf(best) * 19)) return superstar;
        if (!best) best = superstar;
    }
    while (best && !IsFit(best)) Wait(300);
    return best;
}

static Value ForBattle(const Call& call, const Value& superstar, double health)
{
    const Value record = Json::Parse(Json::Write(superstar));
    const int full = FighterOf(call, superstar).ownMaximum;
    record.Set("ID", RowOf(call, superstar)["ID"]);
    record.Set("Level", LevelOf(call, superstar));
    record.Set("CurrentHP", std::max(1, int(full * health)));
    record.Set("Trainers", ValueList());
    record.Set("MP", ValueList());
    return record;
}

bool Regular::Play(const Value& said, const ValueMap& battle)
{
    constexpr int64_t kLength = 180; // s
    said.Set("selectedConsumableIDs", ValueList{"Smelling_Salts"});
    Match match(m_content, said, BattleSetup::Read(R"({"seed": )" + std::to_string(++m_seed * 37) + "}"));
    match.Begin();
    if (!battle.empty()) m_player.Set("battle", battle);
    m_player.Set("battle_result", nullptr);
    bool hasSalts = Has("Smelling_Salts") > 0;
    for (int turn = 0; turn < 300 && !match.IsOver() && !match.AwaitsRevival(); ++turn) {
        const Fighter& own = match.InRing(kUser);
        if (hasSalts && own.health * 5 < own.maximum * 2) {
            match.Answer(UserActions::UseConsumable, "0");
            Ask("lk_consumables/use_consumable/", {{"consumable_id", "Smelling_Salts"}});
            hasSalts = false;
        }
        match.Answer(UserActions::UseAutoPlay, "");
    }
    if (!match.IsOver()) match.Answer(UserActions::Quit, ""); // he does not pay for getting up again
    Wait(kLength);
    m_player.Set("battle_result", ResultOf(match));
    Ask("lk_battle/get_match_results/", {{"battle_id", m_player["battle"]["id"]}});
    ++m_fought;
    m_won += match.Winner() == kUser;
    return match.Winner() == kUser;
}

bool Regular::Fight(const Place& place, bool isOnRoad)
{
    const std::string suffix = Suffix(place.difficulty);
    const Value row = m_content.Row("Quest" + suffix, place.quest);
    ValueList foes, loadouts;
    for (int i = 0; const Value* loadout = row.Find("B" + std::to_string(i)); ++i) {
        if (!loadout->IsText()) break;
        loadouts.push_back(*loadout);
        const Value foe = m_content.Row("QuestLoadouts" + suffix, loadout->Text());
        foes.push_back(ValueMap{{"ID", foe["A0"]}, {"Level", foe["A1"]}, {"AILevel", foe["A2"]},
            {"StartedRarity", m_content.Row("Wrestler", foe["A0"].Text())["A0"]}});
    }
    const std::string kind = row["A2"].Text(), rules = row.Contains("A3") ? row["A3"].Text() : "";
    std::vector<Value> team;
    ValueList own;
    int talent = 0;
    for (size_t slot = 0, slots = kind == "TagTeam" ? 2 : kind == "SixMenTagMatch" ? 3 : 1; slot < slots; ++slot) {
        const std::string needs = slot == 0 && row.Contains("C5") ? row["C5"].Text() : "";
        const Value chosen = m_isNewcomer ? TakeProposed(foes[slot], loadouts[slot], needs, team) : ChooseFor(foes[slot], needs, team);
        if (!chosen) break;
        team.push_back(chosen);
    }
    if (m_isNewcomer) ListenBefore(team, foes, loadouts);
    for (const Value& one : team) {
        own.push_back(ForBattle(Plain(), one, HealthOf(one)));
        talent += TalentOf(one) / int(team.size());
    }
    Value said = ValueMap{{"currentActiveQuestId", place.quest}, {"questLoadoutIDList", loadouts}, {"playerWrestlersList", own},
        {"opponentWrestlersList", foes}, {"difficulty", place.difficulty}, {"isSurvivalMatch", rules.find("Survival") != rules.npos},
        {"hasAlterGemWeightMode", rules.find("AlternateGemRate") != rules.npos},
        {"hasGemModSpawnMode", rules.find("GemModSpawn") != rules.npos}};
    for (const auto& [key, value] : Equipment(own)) said.Set(key, value);
    const bool isWon = !own.empty() && Play(said, {{"id", NewId()}, {"quest", place.quest}, {"difficulty", place.difficulty},
                                                      {"kind", "pve"}, {"battle_data", "{}"}, {"boss", ""}});
    if (own.empty()) ++m_fought; // nobody may: he has looked in vain
    if (!isWon) ++m_lost[place.quest + suffix];
    if (isOnRoad && row.Contains("C5")) m_asked = isWon || team.empty() ? Value() : team[0]["UniqueID"];
    if (isOnRoad)
        fights.push_back(ValueMap{{"day", m_day}, {"quest", place.quest}, {"difficulty", place.difficulty}, {"won", isWon}, {"own", talent},
            {"isClosed", own.empty()}});
    return isWon;
}

// ---- Against other people: a match in each showdown that runs

void Regular::FightShowdowns()
{
    for (const Value& tourney : m_content.Table("VersusTourney").List()) {
        const ValueMap about = {{"tourney_id", tourney["TourneyID"]}};
        const std::string rule = tourney["RequirementGender"].Text();
        std::vector<Value> team;
        for (const char* gender :
            {rule == "Female" || rule == "FemaleMale" ? "Female" : "Male", rule == "Female" || rule == "MaleFemale" ? "Female" : "Male"})
            for (const Value& superstar : ByTalent())
                if (IsFemale(superstar) == (gender[0] == 'F') && IsFit(superstar) &&
                    (team.empty() || team[0]["UniqueID"] != superstar["UniqueID"])) {
                    team.push_back(superstar);
                    break;
                }
        if (team.size() < 2) continue;
        ValueList own, ids;
        for (const Value& superstar : team)
            own.push_back(ForBattle(Plain(), superstar, HealthOf(superstar))), ids.push_back(own.back()["ID"]);
        ValueMap lineUp = about;
        lineUp.Set("ss_ids", ids);
        if (Ask("lk_versus/battle/set_defensive/", lineUp).empty()) continue;
        const ValueList standing = Ask("lk_versus/overall/get_tourney_data_single/", about);
        if (standing.empty()) continue;
        const Value opponent = standing[0][2]["opponents"][0];
        ValueMap start = about;
        start.Set("opponent_id", opponent["user_id"]);
        start.Set("battle_data", "{}");
        if (Ask("lk_battle/start_versus_match/", start).empty()) continue;
        ValueList foes;
        for (const Value& foe : opponent["loadout"].List())
            foes.push_back(ValueMap{{"ID", foe["ss_id"]}, {"Level", foe["level"]},
                {"Loadout", FirstLoadoutOf(m_content.Row("Wrestler", foe["ss_id"].Text()))}});
        Play(ValueMap{{"isPVP", true}, {"playerWrestlersList", own}, {"opponentWrestlersList", foes}}, {});
    }
}

/*
 * Turns server records into opponents, one at a time or as the whole list of a tourney. Read takes
 * the plain figures first, then the loadout, whose talents it adds up, and only then does the
 * steps that need the finished loadout: the recount of the talent and the belt and rune data.
 * MakeWrestlers builds fighters from the stored loadout, and the recount uses it, too.
 */
#include "pvp/LKOpponentData.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

// Some records tell no talent, or far too little of it.
static int CountTalent(const LKOpponentData& opponent)
{
    int talent = 0;
    for (const Ptr<WrestlerItem>& superstar : opponent.MakeWrestlers(/*aiLevel=*/0)) talent += superstar->Talent();
    return talent;
}

List<Ptr<WrestlerItem>> LKOpponentData::MakeWrestlers(int aiLevel) const
{
    List<Ptr<WrestlerItem>> fighters;
    // The result can be shorter than wrestlerData, so an index in one need not fit the other.
    for (const Ptr<LKOpponentWrestlerData>& superstar : wrestlerData)
        if (superstar && WrestlerDataManager::Instance().GetData(superstar->ID))
            fighters.Add(New<WrestlerItem>(*superstar, aiLevel, /*playerOwned=*/false, /*invasion=*/false));
    return fighters;
}

Ptr<LKOpponentData> LKOpponentData::Read(const Value& record, OpponentSource source)
{
    if (record.size() == 0) return nullptr;
    const auto opponent = New<LKOpponentData>();
    opponent->ID = TFUtils::LoadString(record, "user_id");
    if (source == OpponentSource::Versus) {
        opponent->playerName = TFUtils::LoadString(record, "player_name");
        opponent->elo = TFUtils::LoadInt(record, "elo");
        opponent->odv = TFUtils::LoadInt(record, "odv", 0);
    } else {
        opponent->playerName = TFUtils::LoadString(record, "user_name");
        opponent->elo = TFUtils::LoadInt(record, "elo", 0);
        // A versus record never gets here, so its two deltas stay 0.
        if (const Value* expected = record.Find("elos_expected")) {
            opponent->eloWinDelta = TFUtils::LoadInt(*expected, "p1_win_delta", 0);
            opponent->eloLoseDelta = TFUtils::LoadInt(*expected, "p1_lose_delta", 0);
        }
    }
    for (const Value& entry : record["loadout"].List()) {
        opponent->wrestlerData.Add(LKOpponentWrestlerData::Read(entry, source));
        // The sum is made in double, so it cannot overflow an int before ToInt brings it back.
        opponent->talent = ToInt(double(opponent->talent) + opponent->wrestlerData.back()->talent);
    }
    constexpr int kLeastTalent = 600;
    if (source == OpponentSource::Versus) {
        // A sum of 599 is replaced by the count from the built fighters, while 600 stays. This has
        // to follow the loop, since CountTalent goes through wrestlerData.
        if (opponent->talent < kLeastTalent) opponent->talent = CountTalent(*opponent);
        BeltRuneManager_R39::GetBeltRuneDataOfOpponent(*opponent, record);
    }
    // The flags are JSON text within the record. Whatever does not parse to a map is replaced by
    // an empty one, so FlagManager is built from a map in either case.
    const Value flags = Json::Parse(TFUtils::LoadString(record, "flags", ""));
    opponent->flagManager = New<FlagManager>(flags.IsMap() ? flags : Value(ValueMap()));
    return opponent;
}

List<Ptr<LKOpponentData>> LKOpponentData::ReadAll(const Value& records)
{
    List<Ptr<LKOpponentData>> opponents;
    // Each record has its own guard, so one that throws does not cost the others.
    for (const Value& record : records.List())
        Guarded("an opponent of a tourney", [&] {
            if (const Ptr<LKOpponentData> opponent = Read(record, OpponentSource::Versus)) opponents.Add(opponent);
        });
    return opponents;
}

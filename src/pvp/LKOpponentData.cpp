#include "pvp/LKOpponentData.h"

#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagManager.h"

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
        if (const Value* expected = record.Find("elos_expected")) {
            opponent->eloWinDelta = TFUtils::LoadInt(*expected, "p1_win_delta", 0);
            opponent->eloLoseDelta = TFUtils::LoadInt(*expected, "p1_lose_delta", 0);
        }
    }
    for (const Value& entry : record["loadout"].List()) {
        opponent->wrestlerData.Add(LKOpponentWrestlerData::Read(entry, source));
        opponent->talent += opponent->wrestlerData.back()->talent;
    }
    if (source == OpponentSource::Versus) BeltRuneManager_R39::GetBeltRuneDataOfOpponent(*opponent, record);
    const Value flags = Json::Parse(TFUtils::LoadString(record, "flags", ""));
    opponent->flagManager = New<FlagManager>(flags.IsMap() ? flags : Value(ValueMap()));
    return opponent;
}

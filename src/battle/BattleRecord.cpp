#include "battle/BattleRecord.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "campaign/QuestData.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static constexpr const char* kKept = "zqx_battle_track_info";

BattleRecord& BattleRecord::Current()
{
    static BattleRecord record;
    return record;
}

void BattleRecord::Set(const std::string& key, const Value& value)
{
    if (IsOpen()) fields.Set(key, value);
}
void BattleRecord::Count(const std::string& key, int by)
{
    if (!IsOpen()) return;
    const Value* before = fields.Find(key);
    fields.Set(key, (before && before->IsNumber() ? before->To<int>() : 0) + by);
}
std::string BattleRecord::Text(const std::string& key) const
{
    const Value* value = IsOpen() ? fields.Find(key) : nullptr;
    return value && !value->IsNull() ? value->To<std::string>() : "";
}

void BattleRecord::Keep() const
{
    if (IsOpen()) Preferences::SetText(kKept, Json::Write(fields));
}
void BattleRecord::Drop()
{
    fields = {};
    Preferences::Delete(kKept);
    Preferences::Save();
}
bool BattleRecord::Restore()
{
    Value kept;
    if (!Json::TryParse(Preferences::GetText(kKept), kept) || !kept.IsMap()) return false;
    fields = kept;
    return true;
}

std::string BattleRecord::LongIdOf(const WrestlerItem& superstar)
{
    return superstar.Form ? ShardDataManager::GetLongKey(superstar.Form->ID) : "";
}

std::string BattleRecord::OutcomeOfQuit()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    return quest && quest->MatchType() == SpecialMatchType::TagTeam && quest->WinType() == "All_SS" ? "defeat_all" : "quit";
}

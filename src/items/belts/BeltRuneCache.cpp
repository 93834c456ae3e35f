// BeltRuneManager_R39: all belts and runes, from the server or from a file of the last run. The profile keeps the file's checksum
// and the server's stamp, by which another device sees that its own file is old.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Worker.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"

static constexpr const char *kKnownStamp = "BR_Latest_Update_Time", *kLastFetch = "BR_Latest_Get_Data_Time",
                            *kNextFetch = "EstimateTimeInSecondsToForceUpdateLocalBeltRune";
static constexpr int64_t kIncomplete = 1588673400; // no stamp of the server: something could not be read, so it is asked for again

static int64_t ReadTime(const char* key)
{
    int64_t time = 0;
    TryParseNumber(Preferences::GetText(key), time);
    return time;
}
static void WriteTime(const char* key, int64_t time) { Preferences::SetText(key, std::to_string(time)); }

int64_t BeltRuneManager_R39::LocalLastUpdatedTime() { return ReadTime(kKnownStamp); }
int64_t BeltRuneManager_R39::LocalLatesGetAllDataTime() { return ReadTime(kLastFetch); }
std::string BeltRuneManager_R39::cachedDirectory() { return Files::PersistentFolder() + "/LocalCached"; }
std::string BeltRuneManager_R39::cachedFilePath() { return cachedDirectory() + "/BeltRune"; }
std::string BeltRuneManager_R39::GenerateMD5Hash(std::string_view bytes) { return ToUpper(Hex(Md5(bytes))); }

// After a fetch that lacked something, changes of single items do not make the rest complete.
void BeltRuneManager_R39::MarkCacheAsCurrent()
{
    if (LocalLastUpdatedTime() != kIncomplete) WriteTime(kKnownStamp, PlayerInfoScript::Player().BR_LastedUpdateTime);
}

// ---- Reading

// Screens hold belts, their places and runes, so known ones stay the same objects.
static void Renew(RuneItem_R39& known, const RuneItem_R39& now) { known = now; }
static void Renew(BeltItem_R39& known, BeltItem_R39& now)
{
    for (Ptr<BeltSlot_R39>& slot : now.Slots) {
        const Ptr<BeltSlot_R39> before = known.GetSlot(slot->SlotID);
        if (!before) continue;
        *before = *slot;
        slot = before;
    }
    known = now;
}

template <class T>
static void Put(Map<std::string, Ptr<T>>& items, const Map<std::string, Ptr<T>>& known, const Ptr<T>& item)
{
    const Ptr<T> before = known.Get(item->ID);
    if (before) Renew(*before, *item);
    items.Set(item->ID, before ? before : item);
}

static ValueList RecordsOf(const Value& holdings, std::string_view key)
{
    ValueList records;
    const Value* list = holdings.IsMap() ? holdings.Find(key) : nullptr;
    if (list && list->IsList())
        for (const Value& record : list->List())
            if (record.IsMap()) records.push_back(record);
    return records;
}

void BeltRuneManager_R39::UpdateData(const Value& holdings, bool updateLocalCache, bool isFromServer)
{
    Map<std::string, Ptr<BeltItem_R39>> belts;
    Map<std::string, Ptr<RuneItem_R39>> runes;
    bool isComplete = true;
    auto addBelt = [&](const Value& record) { Put(belts, allBelts, New<BeltItem_R39>(record)); };
    for (const Value& record : RecordsOf(holdings, "belts")) {
        if (!isFromServer) addBelt(record);
        else if (!Guarded("a belt", [&] { addBelt(record); })) isComplete = false;
    }
    for (const char* kind : {"runes", "skill_runes"})
        for (const Value& record : RecordsOf(holdings, kind)) Put(runes, runeDict, New<RuneItem_R39>(record));
    allBelts = std::move(belts);
    ResetBeltFilterTemp();
    runeDict = buffRuneDict = skillRuneDict = {};
    mIsDirty = false;
    for (const auto& [id, rune] : runes) AddRuneToDict(rune, /*setIsDirty=*/false);
    if (const Value* bought = holdings.Find("inv_ext")) {
        beltExtendSlot = TFUtils::LoadInt(*bought, "belt_ext", beltExtendSlot);
        runeExtendSlot = TFUtils::LoadInt(*bought, "rune_ext", runeExtendSlot);
    }
    if (updateLocalCache) {
        WriteTime(kKnownStamp, isComplete ? PlayerInfoScript::Player().BR_LastedUpdateTime : kIncomplete);
        WriteTime(kLastFetch, TFUtils::EpochTime());
        SaveDataToLocalCache(holdings);
    }
    BeltRuneBadge_R39::UpdateBadgeDict();
    UpdateListNew();
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->DispatchRosterBadgeChanged(0);
}

bool BeltRuneManager_R39::LoadDataFromLocalCache()
{
    if (std::exchange(mIsDirty, false)) { // the file lacks what has come since; whether that is all, the server's stamp tells
        SaveDataToLocalCache(GenerateDictionaryFromData());
        return true;
    }
    std::string bytes;
    if (!Files::TryRead(cachedFilePath(), bytes) || bytes.empty() || GenerateMD5Hash(bytes) != PlayerInfoScript::Player().BR_DataSignature)
        return false;
    return Guarded(
        "the file of belts and runes", [&] { UpdateData(Json::Parse(bytes), /*updateLocalCache=*/false, /*isFromServer=*/false); });
}

// Now and then all of it is fetched anyway, not by all players in the same minute.
bool BeltRuneManager_R39::LocalCacheNeedUpdated()
{
    constexpr int kSecondsPerDay = 86400;
    const int64_t now = TFUtils::EpochTime();
    const MiscParams& settings = MiscParams::Instance();
    if ((now - LocalLatesGetAllDataTime()) / kSecondsPerDay >= settings.ForceUpdateBeltRuneDataPeriod) {
        int64_t due = Preferences::GetInt(kNextFetch, -1);
        if (due < 0) {
            due = now + 60 * Random::Between(1, std::max(settings.WaitBeforeForceUpdateBeltRuneDataAdditionMinutes - 1, 1));
            Preferences::SetInt(kNextFetch, int(due));
        }
        if (now < due) return false;
        Preferences::SetInt(kNextFetch, -1);
        return true;
    }
    const LKPlayerData& player = PlayerInfoScript::Player();
    return LocalLastUpdatedTime() == 0 || player.BR_DataSignature.empty() || LocalLastUpdatedTime() != player.BR_LastedUpdateTime;
}

// ---- Writing

Value BeltRuneManager_R39::GenerateDictionaryFromData() const
{
    ValueList belts, runes;
    for (const auto& [id, belt] : allBelts) belts.push_back(belt->SerializeDataToDict());
    for (const auto& [id, rune] : runeDict) runes.push_back(rune->SerializeDataToDict());
    return ValueMap{{"belts", belts}, {"runes", runes}, {"inv_ext", ValueMap{{"belt_ext", beltExtendSlot}, {"rune_ext", runeExtendSlot}}}};
}

// A file that cannot be written has the wrong checksum at the next start, which then asks the server.
void BeltRuneManager_R39::SaveDataToLocalCache(const Value& holdings)
{
    Preferences::Delete("Belt_Rune_Local_Cache"); // where older versions kept it
    const std::string bytes = Json::Write(holdings);
    PlayerInfoScript::Player().BR_DataSignature = GenerateMD5Hash(bytes);
    PlayerInfoScript::Instance()->SaveLK();
    Worker::Disk().Do([path = cachedFilePath(), bytes] { Guarded("the file of belts and runes", [&] { Files::Write(path, bytes); }); });
}

void BeltRuneManager_R39::UpdateLocalCacheAfterUpdatingBR()
{
    MarkCacheAsCurrent();
    SaveDataToLocalCache(GenerateDictionaryFromData());
}

void BeltRuneManager_R39::UpdateLocalCacheAfterGotReward(bool forceUpdate)
{
    if (!mIsDirty && !forceUpdate) return MarkCacheAsCurrent();
    if (std::exchange(mIsDirty, false)) BeltRuneBadge_R39::UpdateBadgeDict();
    UpdateLocalCacheAfterUpdatingBR();
}

void BeltRuneManager_R39::ClearAllBeltRuneLocalCache()
{
    for (const char* key : {kKnownStamp, "BR_Data_Signature", kLastFetch}) Preferences::Delete(key);
    Files::Delete(cachedFilePath());
}

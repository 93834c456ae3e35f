#include "items/flags/FlagData.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "items/CurrencyData.h"

static List<Ptr<CurrencyData>> CurrenciesOf(const List<std::string>& ids)
{
    List<Ptr<CurrencyData>> currencies;
    for (const std::string& id : ids) currencies.Add(CurrencyDataManager::Instance().GetData(id));
    return currencies;
}

// An empty text is no time, and no error. False for one that cannot be read.
static bool ReadTime(const std::string& text, std::optional<DateTime>& time)
{
    if (text.empty()) return true;
    time = ReadUtcDate(text);
    return time.has_value();
}

// ---- Flags

BATCH_TABLE(14, FlagDataManager, "db_Flags.json", TableFormat::NewJson)
COLUMNS(FlagData)
{
    List<std::string> currencies;
    COLUMN("ID", ID)
    COLUMN("Level", level)
    COLUMN("Boost", bonusTypes)
    COLUMN("Icon", icon)
    COLUMN("DTy", durationType)
    COLUMN("Currency", currencies)
    COLUMN("Cost", cost)
    COLUMN("Name", name)
    COLUMN("Desc", description)
    COLUMN("ETy", effectType)
    COLUMN("DMinute", durationMinutes)
    COLUMN("TimeDeductType", TimeDeductType)
    COLUMN("SpecificBookId", SpecificBookId)
    hide = record.Text("Hide") == "1";
    if (record.Has("Currency")) costCurrency = CurrenciesOf(currencies);
    if (costCurrency && (costCurrency->Contains(nullptr) || cost.size() < currencies.size())) costCurrency.reset();
    if (!ReadTime(record.Text("STime"), startTime) || !ReadTime(record.Text("ETime"), endTime)) startTime = endTime = std::nullopt;
}

bool FlagData::IsFlagAvailable() const
{
    if (durationType == DurationType::Permanent) return true;
    if (!startTime || !endTime) return durationMinutes > 0;
    const DateTime now = TFUtils::ServerTimeUtc();
    return *startTime < now && now < *endTime;
}

bool FlagData::WorksInBook(std::string_view bookID) const
{
    return bookID.empty() || SpecificBookId.empty() || SpecificBookId.Contains(bookID);
}

List<Ptr<BoostItem>> FlagData::GetFlagBoosts(std::string_view bookID) const
{
    List<Ptr<BoostItem>> boosts;
    if (!WorksInBook(bookID)) return boosts;
    for (const std::string& id : bonusTypes) {
        const Ptr<BoostData> row = BoostDataManager::Instance().GetData(id);
        if (!row) continue;
        boosts.Add(New<BoostItem>(row));
        boosts.back()->isFlagBoost = true;
    }
    return boosts;
}

List<Ptr<BoostData>> FlagData::GetFlagBoosts(Boost_Bonus_Types type, std::string_view bookID) const
{
    List<Ptr<BoostData>> rows;
    for (const Ptr<BoostItem>& boost : GetFlagBoosts(bookID))
        if (boost->bData->Buff == NameOf(type)) rows.Add(boost->bData);
    return rows;
}

std::string FlagData::GetFlagIdForTracking() const { return ID + "_" + NameOf(durationType) + "_" + std::to_string(level); }

Ptr<FlagData> FlagDataManager::GetFlag(std::string_view id, int level) const
{
    return Find([&](const FlagData& row) { return row.level == level && row.ID == id; });
}

List<Ptr<FlagData>> FlagDataManager::GetAllFlag(std::string_view id)
{
    List<Ptr<FlagData>> levels = GetDatabase();
    levels.RemoveIf([&](const Ptr<FlagData>& row) { return row->ID != id; });
    return levels;
}

Ptr<FlagData> FlagDataManager::GetLowestFlagLevel(std::string_view id)
{
    Ptr<FlagData> lowest;
    for (const Ptr<FlagData>& row : GetAllFlag(id))
        if (!lowest || row->level < lowest->level) lowest = row;
    return lowest;
}

// A flag's first row speaks for all its levels.
List<Ptr<FlagData>> FlagDataManager::GetAllLowestLevelFlag(FlagEffectType mode, FlagDurationType duration)
{
    List<Ptr<FlagData>> flags;
    for (const Ptr<FlagData>& row : GetDatabase())
        if (row == GetData(row->ID) && !row->hide && row->effectType == mode && row->durationType == duration)
            flags.Add(GetLowestFlagLevel(row->ID));
    return flags;
}

// ---- Slots

TABLE(FlagSlotDataManager, "db_FlagSlots.json", TableFormat::NewJson)
COLUMNS(FlagSlotData)
{
    COLUMN("ID", ID)
    COLUMN("ETy", effectType)
    COLUMN("DTy", durationType)
    COLUMN("Sort", slotOrder)
    COLUMN("ULvl", availableAtLevel)
    COLUMN("Currency", CostCurrencyString)
    COLUMN("Cost", cost)
    COLUMN("Desc", description)
    COLUMN("Name", name)
}

List<Ptr<CurrencyData>> FlagSlotData::costCurrency() const { return CurrenciesOf(CostCurrencyString); }

List<Ptr<FlagSlotData>> FlagSlotDataManager::GetAllActiveFlagSlot(const List<FlagEffectType>& activeModes)
{
    List<Ptr<FlagSlotData>> slots;
    for (const Ptr<FlagSlotData>& row : GetDatabase())
        if (row->durationType == FlagDurationType::Permanent || activeModes.Contains(row->effectType)) slots.Add(row);
    return slots;
}

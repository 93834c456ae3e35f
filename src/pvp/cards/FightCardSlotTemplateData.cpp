#include "pvp/cards/FightCardSlotTemplateData.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

BATCH_TABLE(50, FightCardSlotTemplateDataManager, "db_FightCardSlot.json", TableFormat::NewJson)

void FightCardSlotTemplateDataManager::ReadRecord(const Record& record)
{
    FightCardSlotTemplateData& row = MakeRow();
    row.Populate(record);
    AddRow(row, {.laterWins = true});
}

// "group:Era_Neon{3},group:Tier_Gold{3}" asks the same of three slots; the count is one digit.
static void AddRequirements(List<FightCardSlotRequirement>& slots, std::string_view text)
{
    FightCardSlotRequirement requirement;
    int count = 1;
    for (const std::string& piece : Split(text, ',')) {
        const std::string value = piece.substr(piece.find(':') + 1);
        if (piece.find("superstar:") != piece.npos) requirement.SuperStarID = value;
        if (piece.find("group:") == piece.npos) continue;
        const size_t brace = value.find('{');
        requirement.EraGroupIDs.Add(value.substr(0, brace));
        if (brace != value.npos) TryParseNumber(value.substr(brace + 1, 1), count);
    }
    slots.insert(slots.end(), size_t(std::max(count, 1)), requirement);
}

COLUMNS(FightCardSlotTemplateData)
{
    constexpr int kMostSlots = 100;
    List<int> genders;
    COLUMN("SlotID", ID)
    COLUMN("Title", Title)
    COLUMN("Tier", Tier, 1)
    COLUMN("Slots", Slots)
    COLUMN("GenderReq", genders)
    Slots = std::clamp(Slots, 0, kMostSlots);
    BonusIDs = SplitAndTrim(record.Text("Bonus"), ';');
    for (const std::string& text : Split(record.Text("Req"), ';'))
        if (!text.empty()) AddRequirements(SlotReqs, text);
    SlotReqs.resize(std::max(SlotReqs.size(), record.Has("GenderReq") ? genders.size() : size_t(Slots)));
    for (size_t i = 0; i < genders.size(); ++i) SlotReqs[i].Gender = GenderType(genders[i]);
}

bool FightCardSlotRequirement::DoesWrestlerMeetRequirements(const WrestlerItem& wrestler) const
{
    if (Gender != GenderType::Universal && !wrestler.IsMatchGender(Gender)) return false;
    if (!SuperStarID.empty()) return wrestler.CanHeFightThisMatch(SuperStarID, GenderType::Universal, false);
    return wrestler.CanHeFightThisMatch(EraGroupIDs, true);
}

List<std::string> FightCardSlotTemplateData::GetBonusIDs(
    const List<Ptr<FightCardSlotTemplateData>>& rows, const List<Ptr<WrestlerItem>>& lineup, const WrestlerItem& wrestler)
{
    int place = lineup.FindIndex([&](const Ptr<WrestlerItem>& one) { return one && one->Form->GroupID() == wrestler.Form->GroupID(); });
    if (place < 0) return {};
    for (const Ptr<FightCardSlotTemplateData>& row : rows) {
        if (!row) continue;
        if (place < row->Slots) return row->BonusIDs;
        place -= row->Slots;
    }
    return {};
}

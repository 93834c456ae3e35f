#include "social/PushMessageData.h"

#include "data/FlatTable.h"
#include "data/tables/PushMessages_generated.h"

FLAT_TABLE(0, PushMessageDataManager, "db_PushMessages.bin", PushMessagesFlatBuffer, ID)

void PushMessageData::Populate(const PushMessagesFlatBufferDataRaw& raw)
{
    Icon = View(raw.Icon());
    Enabled = raw.Enabled();
    Category = Parse<NotificationCategory>(View(raw.Group()));
    if (raw.Segmentation())
        for (const auto* segment : *raw.Segmentation())
            Segmentation.Add({segment->MinLeague(), segment->MaxLeague(), std::string(View(segment->Deeplink())),
                std::string(View(segment->Loc())), segment->Weight()});
}

List<PushMessageData::Segment> PushMessageData::SegmentsFor(int league) const
{
    List<Segment> segments = Segmentation;
    segments.RemoveIf([league](const Segment& segment) { return league < segment.MinLeague || league > segment.MaxLeague; });
    return segments;
}

List<Ptr<PushMessageData>> PushMessageDataManager::GetEnabledRows(NotificationCategory category)
{
    List<Ptr<PushMessageData>> rows = GetDatabase();
    rows.RemoveIf([category](const Ptr<PushMessageData>& row) { return !row->Enabled || row->Category != category; });
    return rows;
}

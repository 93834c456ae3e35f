#include "store/offers/OfferSectionData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Sort.h"
#include "store/offers/OffersDataManager.h"

DESCRIBE(OfferSectionColorData) { FIELDS(ColorType, HeaderSprite, BackgroundSprite) }

BATCH_TABLE(40, OfferSectionDataManager, "db_OfferSection.json", TableFormat::OldJson)
COLUMNS(OfferSectionData)
{
    COLUMN("OfferSectionID", ID)
    COLUMN("gate", Gate)
    COLUMN("SectionWeight", Weight)
    COLUMN("SectionTitle", m_title)
    COLUMN("SectionSubtitle", m_subTitle)
    COLUMN("SectionTooltip", ToolTipText)
    COLUMN("SectionHeaderColor", HeaderColor)
    COLUMN("SectionBackgroundColor", BackgroundColor)
    COLUMN("SectionTexture", HeaderTexture)

    StartDate = ReadOptionalUtcDate(record.Text("StartDate"));
    EndDate = ReadOptionalUtcDate(record.Text("EndDate"));
    m_schedules = SidebarLinkData::Schedule::ReadValid(record.Find("schedules"));
    UpdateSchedule();
}

std::string OfferSectionData::Title() const { return ZQXLocalization::Get(m_title); }
std::string OfferSectionData::SubTitle() const { return ZQXLocalization::Get(m_subTitle); }

bool OfferSectionData::IsActive()
{
    UpdateSchedule();
    const DateTime now = TFUtils::ServerTimeUtc();
    return (!StartDate || *StartDate <= now) && (!EndDate || now <= *EndDate);
}

void OfferSectionData::UpdateSchedule()
{
    const SidebarLinkData::Schedule* running = SidebarLinkData::Schedule::FindRunning(m_schedules);
    if (!running) return;
    StartDate = running->start;
    EndDate = running->end;
}

void OfferSectionDataManager::PostLoad()
{
    StableSort(GetDatabase(), [](const Ptr<Row>& a, const Ptr<Row>& b) { return a->Weight > b->Weight; });
}

void OfferSectionDataManager::UpdateOfferForSection(const Ptr<OffersData>& offer)
{
    if (const Ptr<Row> section = GetData(offer->OfferSectionID)) section->OfferDataList.Add(offer);
}

void OfferSectionDataManager::ResetOffersData()
{
    for (const Ptr<Row>& section : GetDatabase()) section->OfferDataList.clear();
}

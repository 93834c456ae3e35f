#include "app/home/SSPreviewInfoPanel.h"

#include "events/contests/superstars/UICSSBoostedIcon_R44.h"

DESCRIBE(SSPreviewInfoPanel) {}

void SSPreviewInfoPanel::Populate(const List<Ptr<RBEEventData>>& contests)
{
    constexpr float kSize = 74;
    if (!m_icon && !contests.empty()) m_icon = UICSSBoostedIcon_R44::CreateInstance(&GetObject());
    if (!m_icon) return;
    m_icon->GetObject().SetActive(!contests.empty());
    if (contests.empty()) return;
    m_icon->SetData(contests[0]).SetFlagShowIconC(true).Build(UICSSBoostedIcon_R44::Location::LootStore, kSize);
}

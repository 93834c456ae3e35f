#include "app/home/SSPreviewInfoPanel.h"

#include "events/contests/UICSSBoostedIcon_R44.h"

DESCRIBE(SSPreviewInfoPanel) {}

void SSPreviewInfoPanel::Populate(const List<Ptr<RBEEventData>>& contests)
{
    constexpr float kSize = 74;
    CloseTooltip();
    if (!m_icon && !contests.empty()) m_icon = UICSSBoostedIcon_R44::CreateInstance(&GetObject());
    if (!m_icon) return;
    m_icon->GetObject().SetActive(!contests.empty());
    if (contests.empty()) return;
    m_icon->mIGOOpenCssToolTipInstance = this;
    m_icon->SetData(contests[0]).SetFlagShowIconC(true).Build(UICSSBoostedIcon_R44::Location::LootStore, kSize);
}

void SSPreviewInfoPanel::CloseTooltip()
{
    if (const Ref<UICSSTooltip_R44> tooltip = std::exchange(m_tooltip, nullptr)) tooltip->Close();
}

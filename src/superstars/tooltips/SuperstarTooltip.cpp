#include "superstars/tooltips/SuperstarTooltip.h"

#include "engine/core/Math.h"
#include "ui/popups/UIToolTipController.h"

DESCRIBE(SuperstarTooltip) {}

void SuperstarTooltip::Open(List<int> backgrounds, bool pointsDown)
{
    const Ref<UIToolTipController> bubble = UIToolTipController::Instance();
    if (!bubble) return;
    m_backgrounds = std::move(backgrounds);
    for (const int variant : m_backgrounds) bubble->ShowBackground(variant, true);
    bubble->SetLayoutToolTip(true);
    bubble->ColorToolTipDown(Color(), pointsDown);
}

void SuperstarTooltip::OnDisabled()
{
    const Ref<UIToolTipController> bubble = UIToolTipController::Instance();
    if (!bubble) return;
    for (const int variant : m_backgrounds) bubble->ShowBackground(variant, false);
    m_backgrounds.clear();
    bubble->SetLayoutToolTip(false);
    bubble->ColorToolTipDown(Color(), false);
}

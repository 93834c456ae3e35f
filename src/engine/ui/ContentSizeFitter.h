#pragma once
#include "engine/core/Enum.h"
#include "engine/ui/Layout.h"

// Makes its own rectangle as large as its content wants.
class ContentSizeFitter : public LayoutController {
    COMPONENT(ContentSizeFitter, LayoutController)
public:
    ENUM_IN_CLASS(Fit, Unconstrained = 0, MinSize, PreferredSize)

    void SetHorizontalFit(Fit fit) { Change(m_horizontalFit, fit); }
    void SetVerticalFit(Fit fit) { Change(m_verticalFit, fit); }

protected:
    void ApplyLayout(LayoutAxis axis) override;
    bool ArrangesChildren() const override { return false; }

private:
    Fit m_horizontalFit = Fit::Unconstrained, m_verticalFit = Fit::Unconstrained;
};

#pragma once
#include "engine/ui/Layout.h"

// Sizes that an object asks of the layout in place of those of its text or picture. Below 0: not set.
class LayoutElement : public Component, public LayoutSource {
    COMPONENT(LayoutElement, Component)
public:
    float GetMinWidth() const { return m_minWidth; }
    float GetMinHeight() const { return m_minHeight; }
    float GetPreferredWidth() const { return m_preferredWidth; }
    float GetPreferredHeight() const { return m_preferredHeight; }
    void SetMinWidth(float size) { Change(m_minWidth, size); }
    void SetMinHeight(float size) { Change(m_minHeight, size); }
    void SetPreferredWidth(float size) { Change(m_preferredWidth, size); }
    void SetPreferredHeight(float size) { Change(m_preferredHeight, size); }
    void SetFlexibleWidth(float share) { Change(m_flexibleWidth, share); }

    // Layout groups leave it where it is.
    bool IsIgnored() const { return m_ignored; }
    void SetIgnored(bool ignored) { Change(m_ignored, ignored); }

    LayoutSize GetLayoutSize(LayoutAxis axis) override;
    int GetLayoutPriority() const override { return 1; }
    void OnEnabled() override { Layout::Mark(GetObject()); }
    void OnDisabled() override { Layout::Mark(GetObject()); }

private:
    template <class T>
    void Change(T& field, T value)
    {
        if (field == value) return;
        field = value;
        Layout::Mark(GetObject());
    }

    float m_minWidth = -1, m_minHeight = -1;
    float m_preferredWidth = -1, m_preferredHeight = -1;
    float m_flexibleWidth = -1, m_flexibleHeight = -1;
    bool m_ignored = false;
};

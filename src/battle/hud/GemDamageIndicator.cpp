#include "battle/hud/GemDamageIndicator.h"

#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(GemDamageIndicator) { FIELDS(label, outline) }

void GemDamageIndicator::OnCreated()
{
    if (!label) label = GetComponentBelow<Text>(Inactive::Include);
    if (!outline) outline = GetComponentBelow<Outline>(Inactive::Include);
    m_start = Clock::Game();
}

void GemDamageIndicator::OnFrame()
{
    if (!label) return;
    if (label->GetText() != m_shown) {
        m_shown = label->GetText();
        m_start = Clock::Game();
    }
    constexpr float kSeconds = 0.5f, kRise = 30, kFadesFor = 0.25f; // of its time
    const float part = float(Clock::Game() - m_start) / kSeconds, left = 1 - part;
    if (part >= 1) return DestroySoon(&GetObject());
    label->GetRectTransform().SetAnchoredPosition({0, kRise * (1 - left * left)});
    label->SetAlpha(std::min(left / kFadesFor, 1.0f));
}

#include "events/hubs/LockPanelScript.h"

#include "core/OptionalFields.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "ui/PlaySound.h"

DESCRIBE(LockIconScript)
{
    FIELDS(lockIcon)
    OPTIONAL_FIELDS(sfxShake, shakeFactor, speed, duration)
}
DESCRIBE(LockPanelScript)
{
    FIELDS(lockIcon)
    BUTTONS(OnTap)
}

void LockIconScript::Shake()
{
    if (!std::exchange(m_hasRest, true)) m_rest = lockIcon->GetLocalPosition();
    m_left = duration;
    PlaySound(sfxShake);
}

void LockIconScript::OnFrame()
{
    if (m_left <= 0) return;
    m_left -= Clock::GameDelta();
    const float strength = std::max(m_left, 0.0f) / duration; // it calms down
    const float way = std::sin(float(Clock::Game()) * speed) * lockIcon->GetRect().width * shakeFactor * strength;
    lockIcon->SetLocalPosition({m_rest.x + way, m_rest.y, m_rest.z});
}

void LockPanelScript::OnTap()
{
    if (lockIcon) lockIcon->Shake();
}

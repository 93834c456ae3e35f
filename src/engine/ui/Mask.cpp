#include "engine/ui/Mask.h"

DESCRIBE(Mask) { FIELDS(m_showsGraphic) }

void Mask::OnEnabled() { GetObject().MarkChanged(); }
void Mask::OnDisabled() { GetObject().MarkChanged(); }

void Mask::SetShowsGraphic(bool shows)
{
    if (std::exchange(m_showsGraphic, shows) != shows) GetObject().MarkChanged();
}

#include "events/hubs/HubSection.h"

#include "core/OptionalFields.h"
#include "events/hubs/EventBase_R46.h"
#include "events/hubs/FlexibleSubSection.h"
#include "ui/TemplateParts.h"

DESCRIBE(HubSection)
{
    FIELDS(content)
    OPTIONAL_FIELDS(subSection)
}

void HubSection::Empty()
{
    m_tiles.clear();
    ::Empty(content);
    if (subSection) subSection->SetUp(1);
}

void HubSection::Add(const Ref<EventBase_R46>& tile)
{
    tile->leave = Bind(this, &HubSection::OnItemHidden);
    m_tiles.Add(tile);
}

bool HubSection::IsLocked() const
{
    return !IsEmpty() && !m_tiles.Any([](const Ref<EventBase_R46>& tile) { return !tile->IsLocked(); });
}

void HubSection::ShowIfFilled() { GetObject().SetActive(!m_tiles.empty()); }

void HubSection::OnItemHidden(const Ref<EventBase_R46>& tile)
{
    m_tiles.Remove(tile);
    DestroySoon(&tile->GetObject());
    ShowIfFilled();
    onTileLeft();
}

// Tiles may leave meanwhile.
void HubSection::OnFocusScreen()
{
    for (const Ref<EventBase_R46>& tile : List<Ref<EventBase_R46>>(m_tiles))
        if (tile) tile->OnFocusScreen();
}

void HubSection::PostTween()
{
    for (const Ref<EventBase_R46>& tile : List<Ref<EventBase_R46>>(m_tiles))
        if (tile) tile->PostTween();
}

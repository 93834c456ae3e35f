#include "ui/stack/Backdrop.h"

#include "engine/core/List.h"
#include "engine/scene/SceneObject.h"

DESCRIBE(Backdrop) {}

static List<Backdrop*> s_backdrops;

void Backdrop::OnCreated() { s_backdrops.Add(this); }
void Backdrop::OnDestroyed() { s_backdrops.Remove(this); }

void Backdrop::SetAllShown(bool shown)
{
    for (Backdrop* backdrop : s_backdrops) backdrop->GetObject().SetActive(shown);
}

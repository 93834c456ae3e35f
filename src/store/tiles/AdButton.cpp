#include "store/tiles/AdButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

void AdButton::EnableButton(Component& tile, bool enabled)
{
    if (const Ref<Button> button = tile.GetComponent<Button>()) button->SetInteractable(enabled);
    if (const Ref<CanvasGroup> group = tile.GetComponent<CanvasGroup>()) group->SetAlpha(enabled ? 1 : 0.5f);
}

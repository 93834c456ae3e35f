#include "app/home/SidebarButton.h"

#include "app/assets/ZQXTemplateManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(SidebarButton)
{
    FIELDS(ButtonParent, icon)
    OPTIONAL_FIELDS(effectTemplate, label)
}

void SidebarButton::FixPrefab()
{
    if (effectTemplate) ZQXTemplateManager::FixPrefab(effectTemplate);
}

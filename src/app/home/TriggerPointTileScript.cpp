#include "app/home/TriggerPointTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "social/PushMessageData.h"

DESCRIBE(TriggerPointTileScript)
{
    TEMPLATE("Prefabs/frontEnd_trigger_point_tile");
    FIELDS(txtTriggerName, iconImage)
}

void TriggerPointTileScript::Populate(const PushMessageData& row)
{
    txtTriggerName->SetText(ZQXLocalization::Get("!!R52_NOTI_" + ToUpper(row.ID) + "_NAME"));
    if (!row.Icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.Icon, iconImage);
}

#include "store/vip/SubVipIconController_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubVipIconController_r25) { FIELDS(vipLabels, vipIconNumber, VipActive, VipDeactive) }

DESCRIBE(SubVipRequirementController_r25) {}

void SubVipIconController_r25::Populate(int level)
{
    const std::string name = ZQXLocalization::Fill("!!VIP_LEVELS_GENERIC_NAME", level > 1 ? std::to_string(level) : std::string());
    for (const Ref<Text>& label : vipLabels) Write(label, name);
    VipUltil_R25::SetVipLevelNumber(vipIconNumber, std::max(level, 1), /*isVIPActive=*/true);
    const bool isMet = level > 0 && PlayerInfoScript::Player().HasFunction(level);
    Switch(VipActive, isMet);
    Switch(VipDeactive, !isMet);
}

#include "factions/boss/MilestoneRewardToolTip_R55.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionQoLBenefitData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"

DESCRIBE(MilestoneRewardToolTip_R55) { FIELDS(icon, desc) }

void MilestoneRewardToolTip_R55::Populate(const FactionQoLBenefitData& benefit)
{
    if (icon && !benefit.Iconpath.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(benefit.Iconpath, icon);
    if (benefit.BenefitType == FactionBenefitBoost::BossShopCurrency) Write(desc, Fraction(benefit.BenefitValue));
    else Write(desc, ZQXLocalization::Fill(benefit.Desc, benefit.BenefitValue * 100));
}

#include "store/vip/reveal/VipPointReward_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/commands/Steps.h"
#include "items/RewardEntry.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(VipPointReward_r25)
{
    TEMPLATE("Prefabs/frontEnd_vip_point_reward_reveal_r25");
    FIELDS(xpBar, vipPointCount, vipPointGained, level)
}

// Points are the reward that has no name.
Ptr<RewardRevealCommand_r25> VipPointReward_r25::Create(RewardController_r25& controller)
{
    const auto reveal = New<RewardRevealCommand_r25>();
    const Ptr<RewardEntry> points =
        controller.bonusReward.Find([](const Ptr<RewardEntry>& reward) { return reward->GetItemName().empty(); });
    if (!points) return reveal;
    Populate(*points);
    reveal->Add(Commands::Steps::Wait(2));
    return reveal;
}

void VipPointReward_r25::Populate(const RewardEntry& reward)
{
    const VipProgress progress = PlayerInfoScript::Player().currentVipLevelData();
    Write(vipPointGained, "+" + Grouped(reward.Amount));
    Write(vipPointCount, VipUltil_R25::PointsText(progress));
    Write(level, Grouped(progress.mCurrentVipLevel));
    VipUltil_R25::SetVipPointProcessBar(xpBar);
}

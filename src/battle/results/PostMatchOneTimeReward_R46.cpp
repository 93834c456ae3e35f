#include "battle/results/PostMatchOneTimeReward_R46.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchOneTimeReward_R46)
{
    FIELDS(tweenShow, tweenHide, layoutGO, rewardItemPrefab, titleVal)
    OPTIONAL_FIELDS(pauseAfterIntro, pauseBeforeOutro)
}
DESCRIBE(OneTimeReawardItem_R46) { FIELDS(rewardImage, rewardVal) }

const List<Ptr<RewardEntry>>& PostMatchOneTimeReward_R46::GetRewards() const
{
    const List<Ptr<RewardEntry>>& ofQuest = RewardManager::mQuestRewards.OneTimeRewardR46;
    return ofQuest.empty() && _controllerR16 ? _controllerR16->FactionBoss_OTR : ofQuest;
}

Ptr<PostMatchRevealCommand> PostMatchOneTimeReward_R46::Create(PostMatchController_r16& controller)
{
    _controllerR16 = &controller;
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(When(Bind(this, &PostMatchOneTimeReward_R46::HasOneTimeReward),
        InOrder({Act(Bind(this, &PostMatchOneTimeReward_R46::Populate)), Play(tweenShow), Wait(pauseAfterIntro), Wait(pauseBeforeOutro),
            Play(tweenHide)})));
    return reveal;
}

void PostMatchOneTimeReward_R46::Populate()
{
    Write(titleVal, ZQXLocalization::Get("!!ONE_TIME_REWARD"));
    Empty(layoutGO); // who skips fills it twice
    for (const Ptr<RewardEntry>& reward : GetRewards()) {
        if (!reward || !reward->ItemRewarded) continue;
        const auto item = Instantiate(rewardItemPrefab, layoutGO)->GetComponent<OneTimeReawardItem_R46>();
        if (item) item->Populate(reward->ItemRewarded->GetItemTexturePath(), reward->Amount);
    }
}

void OneTimeReawardItem_R46::Populate(const std::string& imagePath, int amount)
{
    if (rewardImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(imagePath, rewardImage);
    Write(rewardVal, Grouped(amount));
}

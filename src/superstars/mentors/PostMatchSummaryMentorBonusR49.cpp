#include "superstars/mentors/PostMatchSummaryMentorBonusR49.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchRewardScrollerTile.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PostMatchSummaryMentorBonusR49)
{
    FIELD(bonusObjects).Size(2);
    FIELD(mentorBigPortraits).Size(2);
    FIELD(rewardTiles).Size(2);
    FIELD(lblBonus).Size(2);
    FIELD(txtScoreTexts).Size(2);
    OPTIONAL_FIELDS(
        mentorBonusAnimationSound, topTitleImage, backgroundLeftImage, backgroundRightImage, topTitleSprites, bgLeftSprites, bgRightSprites)
    OPERATIONS(StartAnimation, FinishAnimation)
}

void PostMatchSummaryMentorBonusR49::SetData(PostMatchController_r16& controller, const Ptr<Sprite>& scoreIcon, bool overlay)
{
    using Tile = PostMatchRewardScrollerTile;
    postMatchController = &controller;
    m_isOverlay = overlay;
    const auto& bonuses = controller.GetAllMentorRewards();
    for (int i = 0; i < bonusObjects.Count(); ++i) {
        Switch(bonusObjects[i], i < bonuses.Count());
        if (i >= bonuses.Count()) continue;
        const Ptr<RewardEntry>& bonus = bonuses[i];
        const bool isScore = bonus->itemID == "score", hasPicture = !isScore || scoreIcon;
        if (bonus->MentorWrestlerItem)
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(bonus->MentorWrestlerItem->PortraitTextureBig(), mentorBigPortraits[i]);
        Write(lblBonus[i], "+" + Grouped(bonus->Amount));
        Switch(rewardTiles[i], hasPicture);
        Switch(txtScoreTexts[i], !hasPicture);
        if (!hasPicture) continue;
        if (isScore) rewardTiles[i]->Populate(Tile::LootCrateType::None, "", scoreIcon, "", {});
        else rewardTiles[i]->Populate(Tile::LootCrateType::None, "", New<RewardEntry>(bonus->itemID, 0), {});
    }
    if (!overlay) return;
    const size_t look = controller.isVictory ? 1 : 0;
    if (topTitleImage && look < topTitleSprites.size()) topTitleImage->SetSprite(topTitleSprites[look]);
    if (backgroundLeftImage && look < bgLeftSprites.size()) backgroundLeftImage->SetSprite(bgLeftSprites[look]);
    if (backgroundRightImage && look < bgRightSprites.size()) backgroundRightImage->SetSprite(bgRightSprites[look]);
    StartAnimation();
}

void PostMatchSummaryMentorBonusR49::StartAnimation()
{
    if (postMatchController) postMatchController->isPlayingMentorBonusAnimation = true;
    PlaySound(mentorBonusAnimationSound);
    StartRoutine(Leave());
}
Routine PostMatchSummaryMentorBonusR49::Leave()
{
    co_await Seconds(double(kSeconds));
    FinishAnimation();
}
void PostMatchSummaryMentorBonusR49::FinishAnimation() { DestroySoon(&GetObject()); }

// Also when the panel goes first.
void PostMatchSummaryMentorBonusR49::OnDestroyed()
{
    if (m_isOverlay && postMatchController) postMatchController->isPlayingMentorBonusAnimation = false;
}

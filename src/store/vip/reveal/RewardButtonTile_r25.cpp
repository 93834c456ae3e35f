#include "store/vip/reveal/RewardButtonTile_r25.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/commands/Steps.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "items/RewardEntry.h"
#include "store/vip/reveal/RewardPicture.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;

static constexpr float VIPPOINT_BAR_DURATION = 1, kStepSeconds = 0.17f;

DESCRIBE(RewardButtonTile_r25)
{
    FIELDS(youGotEffect, itemRoot, vipPoint, totalItemObject, bigItem, shardFrameIcon, beltRuneParent, signUpRewardsLabel)
    FIELDS(amount, itemName, totalItemsLabel, txtSSName, txtSSNickName, icon, item, imgBigPoster, vipPointLevel, progressBarImage,
        progressBar, progressBarTrail)
    FIELDS(showTween, hideTween, scaleTotalAmount, sfxVPointReveal, sfxVPointLoop, sfxItemReveal, sfxItemAmountReveal, lerpCurve)
}

// ---- What it shows

static std::string DurationText(int64_t seconds) { return PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(seconds, 0)); }

// Prizes of new VIP levels have been credited with it, and are shown later.
RewardButtonTile_r25::Balance RewardButtonTile_r25::GetItemAmount() const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    int64_t owned = PlayerInfoScript::Resources().GetItemAmount_r25(*rewardEntry);
    if (!isLevelUpFlow)
        for (const Ptr<RewardEntry>& prize :
            VIPLevelsDataManager::Instance().PrizesOfLevels(player.lastVipLevel(), player.vipLevel(), true))
            if (prize->itemID == rewardEntry->itemID) owned -= prize->Amount;
    return {owned - rewardEntry->Amount, owned};
}

void RewardButtonTile_r25::Populate(const Ptr<RewardEntry>& reward, bool levelUpFlow)
{
    rewardEntry = reward;
    isLevelUpFlow = levelUpFlow;
    isVipPoint = reward->itemID == "VipPoint";
    const Ptr<WrestlerData> superstar = reward->GetRecruit();
    isBigPoster = superstar && !superstar->PortraitTextureBig().empty();
    RewardPicture{
        itemRoot, icon, amount, shardFrameIcon, isBigPoster ? bigItem : nullptr, imgBigPoster, txtSSName, txtSSNickName, beltRuneParent}
        .Show(reward);
    Switch(bigItem, isBigPoster); // the tile is used again
    if (reward->itemID == "Uptime") Write(amount, "x" + DurationText(reward->Amount));
    Write(itemName, isBigPoster ? "" : ZQXLocalization::Get(reward->GetItemName()));
    Switch(vipPoint, isVipPoint);
    Switch(totalItemObject, !isVipPoint && !superstar);
    VipUltil_R25::LoadImage(reward, item);

    const Balance owned = GetItemAmount();
    ShowOwned(owned.previous);
    if (!isVipPoint) return;
    const VipProgress before = VIPLevelsDataManager::Instance().GetVipLevelByVipPoint(int(owned.previous));
    VipUltil_R25::SetVipLevelNumber(vipPointLevel, before.mCurrentVipLevel);
    ShowVipBar(before.mPercentThroughCurrentVipLevel);
}

void RewardButtonTile_r25::ShowSignUpRewardLabel(bool shown) { Switch(signUpRewardsLabel, shown); }

void RewardButtonTile_r25::ShowOwned(int64_t owned)
{
    Write(totalItemsLabel,
        rewardEntry->itemID == "Uptime" ? DurationText(owned) : EngineUtils::FormatTruncateLargeNum(double(std::max<int64_t>(owned, 0))));
}

void RewardButtonTile_r25::ShowVipBar(float fill)
{
    constexpr float kEdge = 4;
    if (progressBarImage) progressBarImage->SetFillAmount(fill);
    if (!progressBar || !progressBarTrail) return;
    const Vector2 place = progressBarTrail->GetAnchoredPosition();
    progressBarTrail->SetAnchoredPosition({fill * (progressBar->GetSize().x - kEdge), place.y});
}

// ---- How it comes and goes

Ptr<Commands::Command> RewardButtonTile_r25::ShowLastItemAnimation()
{
    return InOrder({Act(Bind(this,
                        [](RewardButtonTile_r25& self) {
                            self.GetObject().SetActive(true);
                            PlaySound(self.isVipPoint || self.isBigPoster ? self.sfxVPointReveal : self.sfxItemReveal);
                        })),
        Commands::Steps::Play(showTween), CountUp()});
}

Ptr<Commands::Command> RewardButtonTile_r25::ShowAnimationItem()
{
    return InOrder({ShowLastItemAnimation(), Wait(isBigPoster ? 1.6f : 0.7f), Commands::Steps::Play(hideTween),
        Act(Bind(this, [](RewardButtonTile_r25& self) { self.GetObject().SetActive(false); }))});
}

Ptr<Commands::Command> RewardButtonTile_r25::CountUp()
{
    return Walk(Bind(this,
                    [](RewardButtonTile_r25& self) -> Routine {
                        if (self.isVipPoint) return self.ShowVipPoints();
                        return self.isBigPoster ? Routine() : self.CountItems();
                    }),
        Bind(this, &RewardButtonTile_r25::ShowEnd));
}

void RewardButtonTile_r25::ShowEnd()
{
    const Balance owned = GetItemAmount();
    ShowOwned(owned.current);
    if (!isVipPoint) return;
    const VipProgress after = VIPLevelsDataManager::Instance().GetVipLevelByVipPoint(int(owned.current));
    VipUltil_R25::SetVipLevelNumber(vipPointLevel, after.mCurrentVipLevel);
    ShowVipBar(after.mPercentThroughCurrentVipLevel);
}

Routine RewardButtonTile_r25::CountItems()
{
    const Balance owned = GetItemAmount();
    const int steps = rewardEntry->Amount > 1000 ? 3 : rewardEntry->Amount > 100 ? 2 : 1;
    int64_t value = owned.previous;
    for (int step = 1; step <= steps; ++step) {
        value = step == steps ? owned.current : value + rewardEntry->Amount / steps;
        ShowOwned(value);
        PlayTween(scaleTotalAmount);
        PlaySound(sfxItemAmountReveal);
        co_await Seconds(kStepSeconds);
    }
}

// A sound that lasts as long as the bar moves, however that ends.
struct LoopSound {
    explicit LoopSound(const Ptr<AudioClip>& sound) : sound(sound)
    {
        if (ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->PlayLoopSound(sound);
    }
    LoopSound(const LoopSound&) = delete;
    ~LoopSound()
    {
        if (ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopLoopSound(sound);
    }
    const Ptr<AudioClip> sound;
};

Routine RewardButtonTile_r25::ShowVipPoints()
{
    const Balance owned = GetItemAmount();
    const VipProgress before = VIPLevelsDataManager::Instance().GetVipLevelByVipPoint(int(owned.previous));
    const VipProgress after = VIPLevelsDataManager::Instance().GetVipLevelByVipPoint(int(owned.current));
    const LoopSound sound(sfxVPointLoop);
    for (int level = before.mCurrentVipLevel; level <= after.mCurrentVipLevel; ++level) {
        VipUltil_R25::SetVipLevelNumber(vipPointLevel, level);
        co_await FillBar(level == before.mCurrentVipLevel ? before.mPercentThroughCurrentVipLevel : 0,
            level == after.mCurrentVipLevel ? after.mPercentThroughCurrentVipLevel : 1);
    }
}

Routine RewardButtonTile_r25::FillBar(float start, float end)
{
    for (float elapsed = 0; elapsed < VIPPOINT_BAR_DURATION; elapsed += Clock::GameDelta()) {
        ShowVipBar(start + lerpCurve.At(elapsed) * (end - start));
        co_await NextFrame();
    }
    ShowVipBar(end);
}

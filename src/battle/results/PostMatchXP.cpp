#include "battle/results/PostMatchXP.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/XPTableData.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchXP)
{
    FIELDS(xpBar, xpCount, xpIcon, xpIconRoot, level, xpBarShow, xpBarHide)
    OPTIONAL_FIELDS(levelUp, XPSound, XPLightSound, pauseAfterIntro, pauseBeforeLevelUp, pauseBeforeOutro)
}

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }
static int Earned() { return RewardManager::mQuestRewards.XP; }

Ptr<XPLevelData> PostMatchXP::PrevLevelData() { return Player().RankXpLevelDataAt(Player().RankXP() - Earned()); }

bool PostMatchXP::CheckForLevelUp()
{
    const Ptr<XPLevelData> before = PrevLevelData(), now = Player().RankXpLevelData();
    return before && now && before->mCurrentLevel != now->mCurrentLevel;
}

Ptr<PostMatchRevealCommand> PostMatchXP::Create(PostMatchController_r16&)
{
    const Step fill = Walk(Bind(this, &PostMatchXP::AnimateXPBar), Bind(this, &PostMatchXP::PopulateXPBar));
    const Step rise = Together(
        {Play(levelUp), Walk(Bind(this, &PostMatchXP::AnimateLevelUp), Bind(this, &PostMatchXP::PopulateLevelUp))}, pauseBeforeLevelUp);
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(
        When([] { return Earned() > 0; }, InOrder({Act(Bind(this, &PostMatchXP::Populate)), Play(xpBarShow), Wait(pauseAfterIntro), fill,
                                              When(&PostMatchXP::CheckForLevelUp, rise), Wait(pauseBeforeOutro), Play(xpBarHide)})));
    return reveal;
}

void PostMatchXP::Show(const Ptr<XPLevelData>& record)
{
    if (record) record->PopulateUI(/*verbose=*/false, level, xpCount, nullptr, xpBar);
}

void PostMatchXP::Populate()
{
    Show(PrevLevelData());
    Empty(xpIconRoot); // who skips fills it twice
    UITemplates::CreateInstance<PrizeButtonTileScript>(xpIconRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true)
        ->Populate(xpIcon, Format("+{0}", Grouped(Earned())), nullptr, {});
}

// Each frame shows the level of that much experience, so the bar empties at every new one.
Routine PostMatchXP::AnimateXPBar()
{
    co_await Seconds(0.2);
    if (const Ref<ZQXSoundPlayer> sounds = ZQXSoundPlayer::Instance()) {
        if (XPLightSound) sounds->PlayOneShot(XPLightSound);
        if (XPSound) sounds->PlayLoopSound(XPSound);
    }
    const int64_t end = Player().RankXP();
    for (double shown = double(end - Earned()); shown < double(end); co_await NextFrame()) {
        shown = std::min(shown + Earned() * Clock::GameDelta(), double(end));
        Show(Player().RankXpLevelDataAt(int64_t(shown)));
    }
    StopSound();
}

void PostMatchXP::PopulateXPBar()
{
    Show(Player().RankXpLevelDataAt(Player().RankXP()));
    StopSound();
}

void PostMatchXP::StopSound()
{
    if (XPSound && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopLoopSound(XPSound);
}
void PostMatchXP::OnDestroyed() { StopSound(); }

Routine PostMatchXP::AnimateLevelUp()
{
    co_await Seconds(0.5);
    PopulateLevelUp();
}
void PostMatchXP::PopulateLevelUp()
{
    if (const Ptr<XPLevelData> now = Player().RankXpLevelData()) Write(level, Grouped(now->mCurrentLevel));
}

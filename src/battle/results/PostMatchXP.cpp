#include "battle/results/PostMatchXP.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/rows/XPTableData.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchXP)
{
    FIELDS(xpBar, xpCount, xpIcon, xpIconRoot, level, xpBarShow, xpBarHide)
    FIELDS(xpBarTicking, hero, next, nextWords, nextPrizes, prizeTemplate)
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

Ptr<PostMatchRevealCommand> PostMatchXP::Create(PostMatchController_r16& controller)
{
    m_isWon = controller.isVictory;
    const Step fill = Walk(Bind(this, &PostMatchXP::AnimateXPBar), Bind(this, &PostMatchXP::PopulateXPBar));
    const Step rise = Together(
        {Play(levelUp), Walk(Bind(this, &PostMatchXP::AnimateLevelUp), Bind(this, &PostMatchXP::PopulateLevelUp))}, pauseBeforeLevelUp);
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(When([] { return Earned() > 0; },
        InOrder({Act(Bind(this, &PostMatchXP::Populate)), Play(xpBarShow), Wait(pauseAfterIntro), Together({Play(xpBarTicking), fill}),
            When(&PostMatchXP::CheckForLevelUp, rise), Wait(pauseBeforeOutro), Play(xpBarHide)})));
    return reveal;
}

void PostMatchXP::Show(const Ptr<XPLevelData>& record)
{
    if (record) record->PopulateUI(/*verbose=*/false, level, xpCount, nullptr, xpBar);
}

void PostMatchXP::Populate()
{
    const Ptr<XPLevelData> before = PrevLevelData();
    Show(before);
    ShowNextRank(before ? before->mCurrentLevel + 1 : 0);
    const List<Ptr<WrestlerItem>>& team = PlayerInfoScript::State().PlayerWrestlers;
    const auto first = std::ranges::find_if(team, [](const Ptr<WrestlerItem>& one) { return bool(one); });
    Switch(hero, first != team.end());
    if (hero && first != team.end()) {
        hero->SetLook(FighterLook::Of(**first));
        hero->Play(m_isWon ? "Cheer" : "Stand");
    }
    Empty(xpIconRoot); // who skips fills it twice
    UITemplates::CreateInstance<PrizeButtonTileScript>(xpIconRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true)
        ->Populate(xpIcon, Format("+{0}", Grouped(Earned())), nullptr, {});
}

void PostMatchXP::ShowNextRank(int rank)
{
    const Ptr<PlayerRankRewardsData> row = PlayerRankRewardsDataManager::Instance().GetRewardData(rank);
    const List<Ptr<RewardEntry>> prizes = row ? row->Rewards() : List<Ptr<RewardEntry>>();
    Switch(next, !prizes.empty());
    Write(nextWords, ZQXLocalization::Fill("!!PM_NEXT_RANK", rank));
    Empty(nextPrizes);
    constexpr size_t kRoom = 3;
    for (size_t i = 0; i < std::min(kRoom, prizes.size()); ++i)
        if (const Ref<RewardTileScript> tile =
                Instantiate(prizeTemplate, nextPrizes)->GetComponentBelow<RewardTileScript>(Inactive::Include))
            tile->Populate(prizes[i]);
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
        Show(Player().RankXpLevelDataAt(Saturate<int64_t>(shown)));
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
    const Ptr<XPLevelData> now = Player().RankXpLevelData();
    if (!now) return;
    Write(level, Grouped(now->mCurrentLevel));
    ShowNextRank(now->mCurrentLevel + 1);
}

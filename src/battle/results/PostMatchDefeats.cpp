// PostMatchSummary after a defeat: the winner speaks, and the player's superstars sink into the dark.
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchOutcome.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/PostMatchSingleItem.h"
#include "battle/results/PostMatchSummary.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Format.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/MilestonePostMatchController_R55.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKOpponentData.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/mentors/PostMatchSummaryMentorBonusR49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;
using enum PostMatchFlow;

static GameStateData& State() { return PlayerInfoScript::State(); }
static bool HasHealth(PostMatchFlow flow) { return flow == PostMatchFightCardDefeatFlow || flow == PostMatchFactionFeudDefeatFlow; }

// ---- The sequence

PostMatchSummary::Reveal PostMatchSummary::CreateDefeatSummary()
{
    const PostMatchFlow flow = postMatchControllerR16->flowType;
    const bool isBoss = flow == PostMatchFactionBossDefeatFlow_R53;
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Act(Bind(this, &PostMatchSummary::PopulateDefeat)));
    AddReShow(
        reveal, postMatchControllerR16->defeatReShowTween, flow != PostMatchTheRoadDefeatFlow && flow != InvasionPostMatchDefeatFlow_r28);

    const Step speech = Act(Bind(this,
                                [](PostMatchSummary& self) {
                                    if (self.defeatScript) PlayTween(self.defeatScript->quoteShowTween);
                                }),
        0.2f);
    const Step fall = Play(isBoss ? fbSuperstarPlayerDefeatSequencePt1Tween : superstarPlayerDefeatSequencePt1Tween, 0.4f);
    reveal->Add(
        Together({Play(PostMatchOutcome::HasTooFewPoints(*postMatchControllerR16) ? postMatchControllerR16->scoringMatchDefeatReShowTween
                                                                                  : nullptr),
            Play(superstarBackgroundDefeatTween), speech, InOrder({fall, Wait(pauseAfterDefeatSequencePt1)})}),
        true);
    if (HasHealth(flow)) AddWounds(reveal);
    reveal->Add(AnimateTints());
    reveal->Add(Wait(pauseAfterDefeatSequencePt2), true);
    reveal->Add(Act(Bind(this, [](PostMatchSummary& self) { self.StartRoutine(self.ShowDefeatOfMode()); })));
    AddButtons(reveal);
    return reveal;
}

// In modes that keep the wounds, the health runs from the start of the match to its end.
void PostMatchSummary::AddWounds(const Reveal& reveal)
{
    reveal->Add(Play(woundingModuleShowRightTween));
    reveal->Add(Walk(Bind(this, &PostMatchSummary::AnimateHealth), Bind(this, [](PostMatchSummary& self) {
        self.SetHealth(self.defeatedHealthBar, self.defeatedHealthLabel, LKGame_R50::InRing(PlayerType::User), false);
    })));
    reveal->Add(When([] { return isInjured(LKGame_R50::InRing(PlayerType::User)); }, Play(woundingModuleInjuredRightTween)));
    reveal->Add(Wait(pauseAfterAnimateHealth), true);
    reveal->Add(Play(woundingModuleShowLeftTween));
}

Routine PostMatchSummary::AnimateHealth()
{
    const Ptr<PlayerState> fighter = LKGame_R50::InRing(PlayerType::User);
    if (!fighter) co_return;
    const int from = fighter->MatchStartHP, to = isInjured(fighter) ? 0 : fighter->HP(), most = std::max(fighter->MaxHP, 1);
    co_await Tween::Number(float(from), float(to), animateHealthDuration, Bind(this, [most](PostMatchSummary& self, float now) {
        if (self.defeatedHealthBar) self.defeatedHealthBar->SetFillAmount(now / float(most));
        Write(self.defeatedHealthLabel, Format("{0} / {1}", Grouped(ToInt(std::ceil(now))), Grouped(most)));
    })).With(Ease::Linear);
}

PostMatchSummary::Step PostMatchSummary::AnimateTints()
{
    const PostMatchFlow flow = postMatchControllerR16->flowType;
    const bool isBoss = flow == PostMatchFactionBossDefeatFlow_R53;
    const bool isWounded = HasHealth(flow) && isInjured(LKGame_R50::InRing(PlayerType::User));
    const Color tint = isWounded ? superStarInjuredTint : superStarDamagedTint;
    List<Step> together = {Play(isBoss ? fbSuperstarPlayerDefeatSequencePt2Tween : superstarPlayerDefeatSequencePt2Tween)};
    for (const Ref<FigurePicture>& portrait : isBoss ? factionBossSuperStarPortraits : superStarPortraits)
        together.Add(Walk(Bind(this, [portrait, tint](PostMatchSummary& self) { return self.AnimateDefeatWrestlerTint(portrait, tint); }),
            [portrait, tint] {
                if (portrait) portrait->SetColor(tint);
            }));
    return Together(std::move(together));
}

Routine PostMatchSummary::AnimateDefeatWrestlerTint(Ref<FigurePicture> portrait, Color tint)
{
    if (portrait) co_await Tween::ToColor(portrait, tint, animateDefeatWrestlerTintDuration).With(Ease::Linear);
}

// ---- What it shows

void PostMatchSummary::PopulateDefeat()
{
    const PostMatchFlow flow = postMatchControllerR16->flowType;
    if (flow == PostMatchFactionBossDefeatFlow_R53) PopulateDefeatedFactionBossSuperstars();
    else PopulateDefeatSuperstars();
    PopulateDefeatQuote();
    switch (flow) {
    case InvasionPostMatchDefeatFlow_r28: PopulateInvasionDefeat(); break;
    case PostMatchFightCardDefeatFlow: PopulateFightCardDefeat(); break;
    case PostMatchFactionFeudDefeatFlow: PopulateFactionFeudDefeat(); break;
    case PostMatchTicketedEventDefeatFlow: PopulateBattleScoreSummary(false); break;
    case PostMatchFactionBossDefeatFlow_R53: ShowDefeatProgress(); break;
    case PostMatchTheRoadDefeatFlow:
        PopulateAdvice();
        LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_quest_fail", "", "");
        LKAnalyticsManager::TrackQuestFailForLeanPlum();
        break;
    default: break;
    }
    if (!HasHealth(flow)) return;
    SetHealth(defeatedHealthBar, defeatedHealthLabel, LKGame_R50::InRing(PlayerType::User), true);
    SetHealth(livingHealthBar, livingHealthLabel, LKGame_R50::InRing(PlayerType::Opponent), false);
}

void PostMatchSummary::PopulateDefeatSuperstars() { PopulateBothSides(); }

void PostMatchSummary::PopulateDefeatedFactionBossSuperstars()
{
    DeactivateSuperstarPortraits(factionBossSuperStarPortraits);
    DeactivateSuperstarPortraits(factionBossBossPortraits);
    int shown = 0;
    if (const Ref<BattleUIManager_R50>& battle = BattleUIManager_R50::Instance())
        for (const Ptr<BossModePlayerInfo>& player : battle->listPlayersInfo) {
            const Ptr<WrestlerData> row = player ? WrestlerDataManager::Instance().GetData(player->SSID) : nullptr;
            if (!row) continue;
            const auto superstar = New<WrestlerItem>(row, 0);
            if (!player->equippedSkinVisualID.empty()) superstar->EquipSkin(player->equippedSkinVisualID);
            ActivateAndSetSuperstarPortrait(factionBossSuperStarPortraits, shown++, superstar, "Sorrow");
        }
    if (const Ptr<PlayerState> boss = LKGame_R50::InRing(PlayerType::Opponent))
        ActivateAndSetSuperstarPortrait(factionBossBossPortraits, 0, boss->Wrestler, "Win");
}

void PostMatchSummary::PopulateDefeatQuote()
{
    CreateSummaryDefeat();
    const Ptr<PlayerState> winner = LKGame_R50::InRing(PlayerType::Opponent);
    const Ptr<SSGroupData> group = winner && winner->Wrestler ? winner->Wrestler->Form->SSGroup() : nullptr;
    if (!defeatScript || !group) return;
    Write(defeatScript->quote, ZQXLocalization::Get(group->dialogueVictory()));
    Write(defeatScript->quoteName, ZQXLocalization::Get(group->Name()));
}

// Whoever loses early rarely knows that superstars can be trained, or that they already could be. A tap leads there.
void PostMatchSummary::PopulateAdvice()
{
    const Ptr<PlayerState> fallen = LKGame_R50::InRing(PlayerType::User);
    if (!defeatScript || !fallen || !fallen->Wrestler) return;
    Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(fallen->Wrestler->Form->GroupID());
    if (!superstar || !TutorialController::IsFTUEComplete()) return;
    const auto levelsToBuy = [](const WrestlerItem& one) { return UpgradeRules::AffordableLevel(one) - one.Level(); };
    for (const Ptr<WrestlerItem>& partner : LineUp::Player()) // in a team the weakest link may be the other one
        if (levelsToBuy(*partner) > levelsToBuy(*superstar)) superstar = partner;
    const std::string name(superstar->Form->Name()), id(superstar->Form->ID);
    const int more = levelsToBuy(*superstar);
    if (more > 0) {
        defeatScript->Advise(ZQXLocalization::Fill("!!DEFEAT_ADVICE_LEVEL", name, superstar->Level() + more), id + "/level");
    } else if (superstar->IsMoveUpgradeAvailable() || (superstar->IsMaxLevel() && !superstar->IsAllMovesAtMaxLevel())) {
        defeatScript->Advise(ZQXLocalization::Fill("!!DEFEAT_ADVICE_MOVES", name), id + "/moves");
    } else if (!superstar->IsMaxLevel()) {
        defeatScript->Advise(ZQXLocalization::Get("!!DEFEAT_ADVICE_COINS"), "");
    } else if (superstar->CanAwakening() || superstar->CanEvolve()) {
        const char* advice = superstar->IsEvoRequiredTokenMeet() ? "!!DEFEAT_ADVICE_STEP" : "!!DEFEAT_ADVICE_TOKENS";
        defeatScript->Advise(ZQXLocalization::Fill(advice, name), id + "/awaken");
    }
}

// What the lost match of a fight card would have brought.
void PostMatchSummary::PopulateFightCardDefeat()
{
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const std::string text = quest ? quest->FirstWinReward() : "";
    if (!defeatScript || text.empty()) return;
    const auto reward = New<RewardEntry>(text);
    Write(defeatScript->blitzDefeatRewardName, reward->DisplayName());
    Empty(defeatScript->blitzDefeatRewardSpawnPoint);
    if (const Ref<PrizeButtonTileScript> tile = UITemplates::CreateInstance<PrizeButtonTileScript>(
            defeatScript->blitzDefeatRewardSpawnPoint, "frontEnd_prize_button_tile", /*createNewInstance=*/true))
        tile->Populate(reward, {});
}

void PostMatchSummary::PopulateInvasionDefeat()
{
    if (defeatScript && State().PVPOpponent) Write(defeatScript->vsDefeatOppName, Text::Literal(State().PVPOpponent->playerName));
}

void PostMatchSummary::PopulateFactionFeudDefeat()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (!defeatScript || !feud || !AllianceManager::IsInFaction()) return;
    PostMatchSummaryDefeat& panel = *defeatScript;
    Write(panel.feudAllyNameDefeat, Text::Literal(AllianceManager::Instance()->PlayerAlliance->Name));
    ShowFactionLogo(panel.feudAllyFactionLogoDefeat, AllianceLogoDataManager::GetSelfSprite());
    const Ptr<FactionFeudMatchup>& other = feud->curOpponentMatchup;
    Write(panel.feudOppNameDefeat, other ? Text::Literal(other->factionName) : "");
    if (!other) return;
    Write(panel.feudOppDefeatWarScore, Grouped(GetBrawlScore(other)));
    if (!other->factionLogo.empty())
        ShowFactionLogo(panel.feudOppFactionLogoDefeat, AllianceLogoDataManager::GetSprite(other->factionLogo));
}

// ---- What the match has cost, and what mentors have added nevertheless

Routine PostMatchSummary::ShowDefeatOfMode()
{
    if (!defeatScript) co_return;
    PostMatchSummaryDefeat& panel = *defeatScript;
    Ref<UITweenController> hides;
    switch (postMatchControllerR16->flowType) {
    case PostMatchVSDefeatFlow: co_await AnimateDefeatNotoriety(); co_return;
    case PostMatchFightCardDefeatFlow: PlayTween(panel.defeatBlitzShowTween); co_return;
    case PostMatchFactionFeudDefeatFlow:
        co_await AnimateDefeatWarScore();
        if (postMatchControllerR16->matchWarScore.value_or(0) <= 0) co_return;
        hides = panel.defeatFeudHideTween;
        break;
    case PostMatchTicketedEventDefeatFlow: {
        const Ptr<BattleScore> score = BattleScoreManager::Score();
        const Ptr<RewardEntry>& bonus = RewardManager::mQuestRewards.BattleCurrencyRewardByEnforcer;
        if (!score || score->enforcerRewardBoostVal <= 0 || !bonus) break;
        Write(panel.enforcerBonusVal, "+" + Grouped(bonus->Amount));
        if (panel.enforcerBonusIcon && bonus->ItemRewarded)
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(bonus->ItemRewarded->GetItemTexturePath(), panel.enforcerBonusIcon);
        PlayTween(panel.defeatTicketEventShowTween);
        hides = panel.defeatTicketEventHideTween;
        break;
    }
    default: co_return;
    }
    co_await CheckShowDefeatMentorOnBottom(hides);
}

Routine PostMatchSummary::CountTo(Ref<Text> label, int64_t from, int64_t to, float seconds)
{
    const double change = double(to - from);
    co_await Tween::Number(0, 1, seconds, [label, from, change](float way) {
        Write(label, Grouped(from + int64_t(change * way)));
    }).With(Ease::Linear);
}

Routine PostMatchSummary::AnimateDefeatNotoriety()
{
    co_await Until([] { return bool(ICMultiplayer::lastPVPBattleReward); });
    const LKBattleReward result = *ICMultiplayer::lastPVPBattleReward;
    const PostMatchSummaryDefeat& panel = *defeatScript;
    Write(panel.vsDefeatOppName, ZQXLocalization::Get("!!PM_SUMMARY_NOTORIETY")); // whose name is in the title; this is the player's own
    Write(panel.vsDefeatNotorietyLoss, Grouped(result.eloDelta));
    Write(panel.vsDefeatNotoriety, Grouped(result.elo - result.eloDelta));
    PlayTween(panel.defeatVSShowTween);
    co_await CountTo(panel.vsDefeatNotoriety, result.elo - result.eloDelta, result.elo, 1);
}

Routine PostMatchSummary::AnimateDefeatWarScore()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (!feud) co_return;
    const PostMatchSummaryDefeat& panel = *defeatScript;
    const int64_t earned = postMatchControllerR16->matchWarScore.value_or(0);
    int64_t now = 0;
    if (feud->curOpponentMatchup && feud->curAllianceMatchup) now = GetBrawlScore(feud->curAllianceMatchup);
    else if (feud->curPendingMatchup && earned > 0) now = feud->curPendingMatchup->factionWarScore;
    else if (feud->prevAllianceMatchup) now = GetBrawlScore(feud->prevAllianceMatchup);
    Write(panel.feudDefeatWarScore, Grouped(now - std::max<int64_t>(earned, 0)));
    if (earned <= 0) {
        Write(panel.feudDefeatWarScoreDelta, PostMatchSingleItem::TellWhyNoWarScore(*postMatchControllerR16));
        PlayTween(panel.defeatFeudShowNoWarScoreTween);
        co_return;
    }
    Write(panel.feudDefeatWarScoreDelta, "+" + Grouped(earned));
    PlayTween(panel.defeatFeudShowTween);
    co_await Seconds(1.8);
    co_await CountTo(panel.feudDefeatWarScore, now - earned, now, 0.5f);
}

// In a match for points, score alone is no bonus: the scoring panel has shown it.
Routine PostMatchSummary::CheckShowDefeatMentorOnBottom(Ref<UITweenController> hidesFirst)
{
    const Panel& panel = *postMatchControllerR16;
    if (!panel.HasMentorBonus() || (panel.isNewPVER46 && !panel.HasCurrencyMentorBonus())) co_return;
    if (hidesFirst) {
        co_await Seconds(1);
        PlayTween(hidesFirst);
        co_await Seconds(0.5);
        PlayTween(defeatScript->moveButtonsShowTween);
    }
    if (defeatScript->summaryMentorBonusScript)
        defeatScript->summaryMentorBonusScript->SetData(*postMatchControllerR16, GetScoreIcon(), /*overlay=*/false);
    PlayTween(defeatScript->defeatMentorBonusTween);
}

// ---- The two boxes below the winner

DESCRIBE(PostMatchSummaryDefeat)
{
    FIELDS(quote, quoteName, quoteShowTween)
    OPTIONAL_FIELDS(advice, adviceButton, adviceArrow, adviceShowTween)
    OPTIONAL_FIELDS(vsDefeatOppName, vsDefeatNotorietyLoss, vsDefeatNotoriety, defeatVSShowTween, blitzDefeatRewardName,
        blitzDefeatRewardSpawnPoint, defeatBlitzTransform, defeatBlitzShowTween)
    OPTIONAL_FIELDS(feudDefeatWarScoreDelta, feudDefeatWarScore, feudAllyNameDefeat, feudOppNameDefeat, feudOppDefeatWarScore,
        feudAllyFactionLogoDefeat, feudOppFactionLogoDefeat, defeatFactionFeudTransform, defeatFeudShowTween, defeatFeudShowNoWarScoreTween,
        defeatFeudHideTween)
    OPTIONAL_FIELDS(enforcerBonusIcon, enforcerBonusVal, defeatTicketEventTransform, defeatTicketEventShowTween, defeatTicketEventHideTween,
        summaryMentorBonusScript, defeatMentorBonusTransform, defeatMentorBonusTween, moveButtonsShowTween, QoLProgress)
    BUTTONS(MoveToBonus, FollowAdvice)
}

void PostMatchSummaryDefeat::Init(bool isTicketEvent)
{
    if (isTicketEvent) m_modeBox = defeatTicketEventTransform;
    else if (State().IsFightCard) m_modeBox = defeatBlitzTransform;
    else if (State().IsFactionFeud) m_modeBox = defeatFactionFeudTransform;
}

void PostMatchSummaryDefeat::Advise(const std::string& text, const std::string& place)
{
    m_advised = place;
    Write(advice, text);
    Switch(adviceArrow, !place.empty());
    if (adviceButton) adviceButton->SetInteractable(!place.empty());
    PlayTween(adviceShowTween);
}

void PostMatchSummaryDefeat::FollowAdvice()
{
    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController(); panel && !m_advised.empty())
        panel->ExitToSuperstar(m_advised);
}

void PostMatchSummaryDefeat::MoveToBonus(bool isNext)
{
    if (m_isTweening || !m_modeBox || !defeatMentorBonusTransform) return;
    m_isTweening = true;
    const Ref<SceneObject> comes = m_isMentorBoxInFront ? m_modeBox : defeatMentorBonusTransform;
    const Ref<SceneObject> goes = m_isMentorBoxInFront ? defeatMentorBonusTransform : m_modeBox;
    m_isMentorBoxInFront = !m_isMentorBoxInFront;
    if (const Ref<CanvasGroup> look = comes->GetComponent<CanvasGroup>()) look->SetAlpha(1); // it faded when the mentors came
    const float far = isNext ? 1000 : -1000;
    comes->GetTransform().SetLocalPosition({-far, m_modeBox->GetTransform().GetLocalPosition().y, 0});
    Tween::LocalPosition(comes, {0, comes->GetTransform().GetLocalPosition().y, 0}, 0.3f);
    Tween::LocalPosition(goes, {far, goes->GetTransform().GetLocalPosition().y, 0}, 0.3f)
        .OnOver(Bind(this, [](PostMatchSummaryDefeat& self) { self.m_isTweening = false; }));
}

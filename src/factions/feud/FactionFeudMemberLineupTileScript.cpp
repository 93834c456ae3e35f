#include "factions/feud/FactionFeudMemberLineupTileScript.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudHub.h"
#include "factions/feud/FeudWays.h"
#include "social/PlayerFace.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionFeudMemberLineupTileScript)
{
    OPTIONAL_FIELDS(content, waiting, scores, stats, battlePips, myTile, highlight, link, defeated, setupIcon)
    OPTIONAL_FIELDS(memberName, warScore, talentScore, superstarCount, waitingWords, face, pips, pipMarks, leaveButton)
    OPTIONAL_FIELDS(pipOpen, pipWon, pipLost, markWon, markLost, tapToView, fighting, winParticle, loseParticle)
    BUTTONS(OnClickTile, OnClickLinkGo, OnClickLeaveButton)
}

using Feuds = FactionFeudManager;

static bool IsPlayer(const Ptr<FactionFeudMember>& member) { return member && member->ID == PlayerInfoScript::Player().ID; }

// Without somebody the place may still offer something: to set a line-up first, then to join.
FactionFeudMemberLineupTileScript::Tap FactionFeudMemberLineupTileScript::FindTap(bool isBeaten) const
{
    const Feuds& feuds = *Feuds::Instance();
    if (m_look.isAnnouncementOnly) return Tap::None;
    if (!member) {
        const Feuds::State state = feuds.curState();
        if (!m_look.offersPlace || (state != Feuds::Active && state != Feuds::Upcoming)) return Tap::None;
        if (!m_look.isSetup) return Tap::SetupLineup;
        return state == Feuds::Active && !m_look.isJoined ? Tap::JoinTeam : Tap::None;
    }
    if (m_look.isAlly) return IsPlayer(member) ? Tap::Mine : isBeaten ? Tap::None : Tap::Ally;
    if (isBeaten) return Tap::None;
    if (!member->isClaimed()) return Tap::Enemy;
    return member->claimedID == PlayerInfoScript::Player().ID ? Tap::EnemyMine : Tap::EnemyAlly;
}

void FactionFeudMemberLineupTileScript::Populate(const Ptr<FactionFeudMember>& who, const Look& look)
{
    member = who;
    m_look = look;
    const bool isBeaten = member && member->GetUninjuredWrestlerCount() == 0;
    m_tap = FindTap(isBeaten);
    Switch(content, bool(member));
    Switch(waiting, !member);
    Switch(defeated, isBeaten);
    Switch(myTile, look.isAlly && IsPlayer(member));
    Switch(highlight, false);
    Switch(link, false);
    Switch(battlePips, false);
    Switch(leaveButton, m_tap == Tap::Mine && look.offersLeaving && look.isJoined && Feuds::Instance()->curState() == Feuds::Active);
    if (!member) {
        const bool isOffer = m_tap == Tap::SetupLineup || m_tap == Tap::JoinTeam;
        Switch(setupIcon, isOffer);
        Write(waitingWords, ZQXLocalization::Get(m_tap == Tap::SetupLineup ? "!!FF_PLACE_SETUP"
                                                 : isOffer                 ? "!!FF_PLACE_JOIN"
                                                                           : "!!FACTION_FEUD_EMPTY"));
        if (m_tap == Tap::SetupLineup) GetObject().SetName("Lineup_Tile_Setup_Button"); // a lesson points at it
        return;
    }
    PlayerFace::Show(face, member->ID);
    const std::string number = look.slotNumber > 0 ? std::to_string(look.slotNumber) + ". " : "";
    Write(memberName, number + Text::Literal(member->name));
    Write(warScore, ZQXLocalization::GetFormattedNumber(member->warBrawlScore));
    Write(talentScore, ZQXLocalization::GetFormattedNumber(member->GetTotalTalent()));
    Write(superstarCount, Grouped(member->GetUninjuredWrestlerCount()) + "/" + Grouped(member->GetTotalWrestlerCount()));
    ContentSwap(look.showsStats);
}

void FactionFeudMemberLineupTileScript::ContentSwap(bool showsStats)
{
    m_look.showsStats = showsStats;
    Switch(stats, showsStats);
    Switch(scores, !showsStats);
}

Routine FactionFeudMemberLineupTileScript::ContentSwapLoop()
{
    for (;;) {
        co_await RealSeconds(2.5);
        ContentSwap(!m_look.showsStats);
    }
}

void FactionFeudMemberLineupTileScript::PopIn()
{
    const Ref<SceneObject> part = content;
    if (!part) return;
    part->GetTransform().SetLocalScale({0.6f, 0.6f, 1});
    Tween::Scale(part, {1, 1, 1}, 0.3f).With(Ease::QuadOut).InRealTime();
}

// A part that stands in the middle of the tile can leave it for a moment: the tile itself belongs to its grid.
void FactionFeudMemberLineupTileScript::Meet(float towards)
{
    const Ref<RectTransform> part = content ? content->GetComponent<RectTransform>() : nullptr;
    if (!part) return;
    part->SetAnchoredPosition({-towards, 0});
    Tween::AnchoredPosition(part, {towards / 2, 0}, 0.16f).With(Ease::QuadIn).InRealTime();
    Tween::AnchoredPosition(part, {0, 0}, 0.14f).After(0.16f).InRealTime();
}
void FactionFeudMemberLineupTileScript::Part(float towards)
{
    const Ref<RectTransform> part = content ? content->GetComponent<RectTransform>() : nullptr;
    if (!part) return;
    part->SetAnchoredPosition({0, 0});
    Tween::AnchoredPosition(part, {-towards, 0}, 0.12f).InRealTime();
    Tween::AnchoredPosition(part, {0, 0}, 0.18f).After(0.12f).InRealTime();
}
Vector3 FactionFeudMemberLineupTileScript::Place() const { return GetObject().GetTransform().GetPosition(); }
void FactionFeudMemberLineupTileScript::ComeFrom(Vector3 place, float seconds)
{
    const Ref<RectTransform> part = content ? content->GetComponent<RectTransform>() : nullptr;
    if (!part) return;
    part->SetPosition(part->GetPosition() + place - Place());
    Tween::AnchoredPosition(part, {0, 0}, seconds).With(Ease::CubicInOut).InRealTime();
}

// ---- Claims

void FactionFeudMemberLineupTileScript::ShowClaim(bool isClaimed, bool isOfPlayer)
{
    Switch(highlight, isClaimed);
    Switch(battlePips, isClaimed);
    Switch(link, isClaimed && isOfPlayer && m_look.isAlly);
    Switch(fighting, isClaimed && !isOfPlayer && m_look.isAlly);
    Switch(tapToView, !isClaimed && m_tap == Tap::Enemy && !Feuds::Instance()->GetClaimedOpponent());
}

void FactionFeudMemberLineupTileScript::ShowPip(int fight, std::optional<bool> isWon)
{
    if (fight >= pips.Count() || fight >= pipMarks.Count()) return;
    const Ref<Image>&pip = pips[size_t(fight)], &mark = pipMarks[size_t(fight)];
    pip->SetSprite(!isWon ? pipOpen : *isWon ? pipWon : pipLost);
    Switch(mark, isWon.has_value());
    if (isWon) mark->SetSprite(*isWon ? markWon : markLost);
}
void FactionFeudMemberLineupTileScript::ShowFights(const List<bool>& won)
{
    for (int i = 0; i < pips.Count(); ++i) ShowPip(i, i < won.Count() ? std::optional(bool(won[size_t(i)])) : std::nullopt);
    if (won.Count() < kFightsOfAClaim) return;
    Switch(link, false); // there is nothing more to fight for
    Switch(fighting, false);
}
void FactionFeudMemberLineupTileScript::PopFight(int fight, bool isWon)
{
    ShowPip(fight, isWon);
    if (fight >= pips.Count()) return;
    const Ref<Image>& pip = pips[size_t(fight)];
    pip->GetObject().GetTransform().SetLocalScale({2, 2, 1});
    Tween::Scale(pip, {1, 1, 1}, 0.18f).InRealTime();
    if (const Ref<SceneObject>& particle = isWon ? winParticle : loseParticle) Instantiate(particle, pip->GetObject());
}

// ---- Taps. The feud's screen, or the panel in its place, does what they ask for.

void FactionFeudMemberLineupTileScript::OnClickTile()
{
    FeudHub* hub = FeudHub::Shown();
    if (m_tap == Tap::None || !hub) return;
    const Feuds& feuds = *Feuds::Instance();
    switch (m_tap) {
    case Tap::Mine: return hub->OnClickMyTeam();
    case Tap::EnemyMine: return hub->OnClickBattle();
    case Tap::SetupLineup: return hub->OnClickSetupTeam();
    case Tap::JoinTeam: return UIManager::enableFF ? hub->OnClickGo() : FeudWays::TellOfMaintenance();
    case Tap::Enemy:
        if (feuds.GetClaimedOpponent()) break;
        if (feuds.ShouldShowHealthPopup()) return hub->ShowHealthPopup();
        return hub->OnClickSelectOpponent(member->ID);
    default: break;
    }
    OnClickShowFightCard();
}

void FactionFeudMemberLineupTileScript::OnClickShowFightCard() const
{
    const Feuds& feuds = *Feuds::Instance();
    const bool isBrawling = feuds.IsBrawling();
    FeudWays::ShowLineUp(member, m_look.isAlly ? isBrawling ? feuds.curAllianceMatchup : feuds.curPendingMatchup
                                 : isBrawling  ? feuds.curOpponentMatchup
                                               : nullptr);
}

void FactionFeudMemberLineupTileScript::OnClickLinkGo()
{
    if (FeudHub* hub = FeudHub::Shown()) hub->OnClickBattle();
}
void FactionFeudMemberLineupTileScript::OnClickLeaveButton()
{
    if (FeudHub* hub = FeudHub::Shown()) hub->OnClickLeave();
}

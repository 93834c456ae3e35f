#include "factions/feud/FactionFeudOpponentSelectionController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/members/AllianceLogoData.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Screen = FactionFeudOpponentSelectionController;

static std::string GetSelectionTitle() { return FindScreen<Screen>() ? FindScreen<Screen>()->GetTitle() : ""; }
static const ScreenFacts s_selectionFacts(Screen::templateName, {.title = &GetSelectionTitle});

DESCRIBE(FactionFeudOpponentSelectionController)
{
    TEMPLATE("Prefabs/frontEnd_factionFeud_opponentSelection");
    FIELDS(opponentCard, ownCard, opponentSide, ownSide, middle, previousButton, nextButton, selectButton, wrestlerTileTemplate)
    BUTTONS(onClickNext, onClickPrev, onClickSelect)
}
DESCRIBE(FactionFeudOpponentSelectionController::Card) { FIELDS(name, talent, superstars, emblem, grid, figure) }

// ---- Who can be claimed

static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }

static List<Ptr<FactionFeudMember>> ClaimableMembers()
{
    List<Ptr<FactionFeudMember>> members;
    if (const Ptr<FactionFeudMatchup>& others = Feuds().curOpponentMatchup)
        for (const Ptr<FactionFeudMember>& member : others->members)
            if (member && !member->isClaimed() && member->GetUninjuredWrestlerCount() > 0) members.Add(member);
    return members;
}

// ---- The screen

std::string Screen::GetTitle() const
{
    return ZQXLocalization::Get(displayMode == DisplayMode::MemberSelection ? "!!FF_SELECT_OPP_LINEUP" : "!!FF_SELECT_OPP_SUPERSTAR");
}

Routine Screen::PushRoutine(Ptr<ScreenInfo> info)
{
    displayMode = DisplayMode(info ? info->TryGet<int>("mode") : 0);
    lastKnownState = Feuds().curState();
    m_isClaiming = m_isLeaving = false;
    const bool choosesMember = displayMode == DisplayMode::MemberSelection;
    Switch(ownSide, choosesMember);
    Switch(middle, choosesMember);
    Switch(selectButton, choosesMember);
    if (choosesMember) {
        Fill(ownCard, Feuds().GetSelf(), "");
        ShowOpponent(info ? info->TryGet<std::string>("memberID") : "");
    } else {
        Fill(opponentCard, Feuds().GetClaimedOpponent(), Feuds().curOpponentMatchup ? Feuds().curOpponentMatchup->factionLogo : "");
    }
    co_await UIScreen::PushRoutine(info);
}

void Screen::OnFocus()
{
    UIScreen::OnFocus();
    RedrawFactionFeudData();
}

void Screen::ShowOpponent(const std::string& memberId)
{
    const List<Ptr<FactionFeudMember>> members = ClaimableMembers();
    if (members.empty()) return Leave();
    const int known = members.FindIndex([&](const Ptr<FactionFeudMember>& member) { return member->ID == memberId; });
    const Ptr<FactionFeudMember> member = members[size_t(std::max(known, 0))];
    m_shown = member->ID;
    Fill(opponentCard, member, Feuds().curOpponentMatchup->factionLogo);
    Switch(previousButton, members.Count() > 1);
    Switch(nextButton, members.Count() > 1);
}

// In the order of the team, which may have changed meanwhile.
void Screen::CycleOpponent(bool isNext)
{
    const List<Ptr<FactionFeudMember>> members = ClaimableMembers();
    if (members.empty()) return Leave();
    const auto& team = Feuds().curOpponentMatchup->members;
    const auto placeOf = [&](std::string_view id) {
        return team.FindIndex([&](const Ptr<FactionFeudMember>& member) { return member && member->ID == id; });
    };
    const int present = placeOf(m_shown);
    Ptr<FactionFeudMember> chosen = isNext ? members.front() : members.back(); // after the last comes the first
    for (int i = 0; i < members.Count(); ++i) {
        const Ptr<FactionFeudMember>& member = members[size_t(isNext ? i : members.Count() - 1 - i)];
        if (isNext ? placeOf(member->ID) <= present : placeOf(member->ID) >= present) continue;
        chosen = member;
        break;
    }
    if (chosen->ID == m_shown) return ShowOpponent(m_shown);
    const Ref<SceneObject> before = Instantiate(opponentSide, opponentSide->GetParent());
    ShowOpponent(chosen->ID);
    Slide(before, isNext);
}

// The one before goes out on one side while the next comes in on the other.
void Screen::Slide(const Ref<SceneObject>& before, bool isNext)
{
    constexpr float kSeconds = 0.25f;
    const float way = isNext ? 900 : -900;
    Tween::Stop(opponentSide);
    opponentSide->GetRectTransform().SetAnchoredPosition({way, 0});
    Tween::AnchoredPosition(opponentSide, {}, kSeconds);
    Tween::AnchoredPosition(before, {-way, 0}, kSeconds).OnEnd([before] { DestroySoon(before); });
}

void Screen::Fill(const Card& card, const Ptr<FactionFeudMember>& member, const std::string& symbol)
{
    Empty(card.grid);
    if (!member) return;
    if (card.name) card.name->SetText(Text::Literal(member->name));
    Write(card.talent, ZQXLocalization::GetFormattedNumber(member->GetTotalTalent()));
    Write(card.superstars, Grouped(member->GetUninjuredWrestlerCount()) + "/" + Grouped(member->GetTotalWrestlerCount()));
    const Ptr<Sprite> emblem = symbol.empty() ? AllianceLogoDataManager::GetSelfSprite() : AllianceLogoDataManager::GetSprite(symbol);
    if (emblem) card.emblem->SetSprite(emblem);

    List<Ptr<WrestlerItem>> superstars;
    for (const Ptr<WrestlerItem>& superstar : member->wrestlers)
        if (superstar && superstar->Form) superstars.Add(superstar);
    StableSort(superstars, [](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return a->Talent() > b->Talent(); });
    if (!superstars.empty()) card.figure->SetLook(FighterLook::Of(*superstars.front()));
    for (const Ptr<WrestlerItem>& superstar : superstars) {
        const auto tile = Instantiate(wrestlerTileTemplate, card.grid)->GetComponentBelow<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::FeudOppSelect;
        tile->Populate(superstar);
        tile->SetLockStatus(false);
        tile->SetButtonInteractability(displayMode == DisplayMode::WrestlerSelection);
        tile->OnClickCallback = Bind(this, &Screen::onClickWrestler);
    }
}

// ---- What others do meanwhile

void Screen::Leave()
{
    if (!std::exchange(m_isLeaving, true)) CloseScreen();
}

void Screen::TellOfClaim()
{
    if (!SimplePopupController::Instance()->IsActive()) Tell("!!FF_ERROR_OPP_CLAIMED", "!!FF_ERROR_OPP_CLAIMED_DESC");
}

void Screen::RedrawFactionFeudData()
{
    if (m_isClaiming || m_isLeaving) return;
    const FactionFeudManager& feuds = Feuds();
    if (feuds.curState() != lastKnownState || FactionFeudManager::CheckIfDefeated(feuds.curPlayerRoster)) return Leave();
    if (displayMode == DisplayMode::WrestlerSelection) {
        if (!feuds.GetClaimedOpponent()) Leave();
        return;
    }
    if (!feuds.CheckIfOppsToClaim()) return Leave();
    const Ptr<FactionFeudMember> shown = feuds.curOpponentMatchup->GetMemberByID(m_shown);
    if (shown && shown->isClaimed()) {
        if (shown->claimedID == PlayerInfoScript::Player().ID) return Leave();
        TellOfClaim();
        return CycleOpponent(true);
    }
    ShowOpponent(m_shown);
}

// ---- The choice

void Screen::onClickSelect()
{
    const FactionFeudManager& feuds = Feuds();
    if (m_isClaiming || m_isLeaving || m_shown.empty() || !feuds.curFactionFeud || !feuds.curAllianceMatchup) return;
    m_isClaiming = true;
    const Callback<bool, const Value&> done =
        Bind(this, [id = m_shown](Screen& self, bool success, const Value&) { self.OnClaimed(id, success); });
    const auto claim = feuds.useOldApiOndrik ? Multiplayer::ClaimOpponent : Multiplayer::FeudClaimOpponentR56;
    Multiplayer::ExecuteWithBlocking(claim(feuds.curFactionFeud->ID, feuds.curAllianceMatchup->brawlID, m_shown, done)->AlsoIfLost());
}

// A refusal is told by the feud's messages, which also fetch what is new.
void Screen::OnClaimed(std::string memberId, bool success)
{
    m_isClaiming = false;
    if (!success) return RedrawFactionFeudData();
    if (const Ptr<FactionFeudMatchup>& others = Feuds().curOpponentMatchup)
        others->SetClaimingMember(memberId, PlayerInfoScript::Player().ID);
    Leave();
}

void Screen::onClickWrestler(Ref<WrestlerTileScript> tile)
{
    const Ptr<WrestlerItem>& superstar = tile->Wrestler;
    if (displayMode != DisplayMode::WrestlerSelection || m_isLeaving || !superstar || superstar->isDefeatedFF()) return;
    GameStateData& state = PlayerInfoScript::State();
    state.OpponentWrestlers[0] = state.OpponentWrestler = superstar;
    Leave();
}

#include "factions/feud/FactionFeudBrawlTileScript.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMemberLineupTileScript.h"
#include "factions/feud/FeudWays.h"
#include "factions/members/AllianceLogoData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionFeudBrawlTileScript)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_brawl_tile");
    FIELDS(ownTiles, otherTiles, ownPrefab, otherPrefab, brawlTimerText, tug)
    FIELDS(allyFactionName, oppFactionName, allyFactionBrawlScore, oppFactionBrawlScore, allyFactionIcon, oppFactionIcon)
    BUTTONS(OnClickInfo, OnClickTeamInfo)
}

using Board = FactionFeudBrawlTileScript;
static constexpr std::string_view kOpponentCacheKey = "zqx_factionfeud_brawltile_opponents";
static constexpr float kRowHeight = 140, kStep = 22;

static FactionFeudManager& Brawl() { return *FactionFeudManager::Instance(); }
static Ptr<FactionFeudMember> FindOpponent(std::string_view id)
{
    return Brawl().curOpponentMatchup ? Brawl().curOpponentMatchup->GetMemberByID(id) : nullptr;
}
static bool IsStrongerMember(const Ptr<FactionFeudMember>& a, const Ptr<FactionFeudMember>& b)
{
    const int first = a->GetTotalTalent(), second = b->GetTotalTalent();
    return first != second ? first > second : a->name < b->name;
}

// ---- What it shows

void Board::Populate(bool showStats)
{
    m_showsStats = showStats;
    m_own = {ownTiles, ownPrefab, {}};
    m_others = {otherTiles, otherPrefab, {}};
    m_seen.clear();
    const Ptr<FactionFeudMatchup> own = Brawl().curAllianceMatchup, others = Brawl().curOpponentMatchup;
    if (!own || !others) return;
    m_brawlId = others->brawlID;
    for (const Ptr<FactionFeudMember>& member : others->members)
        if (member) m_seen.Set(member->ID, Seen{member->claimedID, member->fightsWon});
    const bool hasNews = TakeRemembered(*others);
    MakeTiles(m_others, *others);
    MakeTiles(m_own, *own);
    FillTiles(m_others, others);
    FillTiles(m_own, own);
    ShowFactions();
    Place(m_others, false);
    Regroup(/*isAnimated=*/false);
    if (hasNews) RefreshDisplay();
}

void Board::MakeTiles(Side& side, const FactionFeudMatchup& team)
{
    Empty(side.place);
    List<Ptr<FactionFeudMember>> members;
    for (const Ptr<FactionFeudMember>& member : team.members)
        if (member) members.Add(member);
    StableSort(members, &IsStrongerMember);
    for (const Ptr<FactionFeudMember>& member : members) {
        const Ref<Tile> tile = Instantiate(side.tilePrefab, side.place)->GetComponent<Tile>();
        tile->member = member;
        side.tiles.Add(tile);
    }
}

// Each tile stays with its player; his record is a new one after each answer of the server.
void Board::FillTiles(const Side& side, const Ptr<FactionFeudMatchup>& team)
{
    for (const Ref<Tile>& tile : side.tiles) {
        const Ptr<FactionFeudMember> member = tile && tile->member && team ? team->GetMemberByID(tile->member->ID) : nullptr;
        if (member) tile->Populate(member, {.isAlly = &side == &m_own, .showsStats = m_showsStats});
    }
}

void Board::RefreshDisplay()
{
    ShowFactions();
    FillTiles(m_own, Brawl().curAllianceMatchup);
    FillTiles(m_others, Brawl().curOpponentMatchup);
    for (int row = 0; row < m_others.tiles.Count(); ++row) ShowRow(row);
    m_isStale = true;
    if (!m_playing && GetObject().IsActive()) m_playing = StartRoutine(PlayNews());
}

void Board::RefreshStatsScores(bool showStats)
{
    m_showsStats = showStats;
    for (const Side* side : {&m_own, &m_others})
        for (const Ref<Tile>& tile : side->tiles)
            if (tile) tile->ContentSwap(showStats);
}

void Board::ShowFactions()
{
    const Ptr<FactionFeudMatchup>&own = Brawl().curAllianceMatchup, &others = Brawl().curOpponentMatchup;
    if (!own || !others) return;
    allyFactionName->SetText(Text::Literal(own->factionName));
    oppFactionName->SetText(Text::Literal(others->factionName));
    const int64_t ownScore = own->GetTotalCurrentBrawlScore(), otherScore = others->GetTotalCurrentBrawlScore();
    allyFactionBrawlScore->SetText(ZQXLocalization::GetFormattedNumber(ownScore));
    oppFactionBrawlScore->SetText(ZQXLocalization::GetFormattedNumber(otherScore));
    const float share = ownScore + otherScore > 0 ? float(double(ownScore) / double(ownScore + otherScore)) : 0.5f;
    Tween::Slide(tug, std::clamp(share, 0.12f, 0.88f), 0.6f).InRealTime(); // both numbers stay readable
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSelfSprite()) allyFactionIcon->SetSprite(emblem);
    if (!others->factionLogo.empty()) oppFactionIcon->SetSprite(AllianceLogoDataManager::GetSprite(others->factionLogo));
}

// ---- The clock

void Board::OnEnabled()
{
    EverySecond(this, &Board::ShowTime);
    if (m_isStale) m_playing = StartRoutine(PlayNews());
}
void Board::OnDisabled()
{
    m_playing = {};
    m_isStale = true; // what was cut off goes on later
}

// The server ends the brawl. Should its word get lost, the game asks.
void Board::ShowTime()
{
    const int64_t left = Brawl().warTimeLeftInFeud();
    brawlTimerText->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    if (left <= -3 && !std::exchange(m_isOver, true)) Brawl().ForceRefreshFeudData();
}

void Board::OnClickInfo() { FeudWays::ShowRules(); }
void Board::OnClickTeamInfo()
{
    if (const Ref<FactionFeudController> screen = FindScreen<FactionFeudController>()) screen->OnClickTeamInfo();
}

// ---- What the player has seen, from one visit to the next

void Board::OnDestroyed()
{
    if (FactionFeudManager::HasInstance() && !m_seen.empty()) Remember();
}

void Board::Remember() const
{
    ValueList opponents;
    for (const auto& [id, seen] : m_seen) {
        ValueList fights;
        for (const bool isWon : seen.fightsWon) fights.Add(isWon);
        opponents.Add(ValueMap{{"ID", id}, {"fightsWon", fights}, {"claimedID", seen.claimedID}});
    }
    Preferences::SetText(kOpponentCacheKey, Json::Write(ValueMap{{"opps", opponents}, {"brawlID", m_brawlId}}));
}

static bool IsBeginningOf(const List<bool>& some, const List<bool>& all)
{
    return some.size() < all.size() && std::equal(some.begin(), some.end(), all.begin());
}

// The board begins with what was there when the player left it. A claim that has changed hands since is shown as free.
bool Board::TakeRemembered(const FactionFeudMatchup& others)
{
    const Value remembered = Json::Parse(Preferences::GetText(kOpponentCacheKey));
    Preferences::Delete(kOpponentCacheKey);
    if (!remembered.IsMap() || remembered["brawlID"].To<std::string>() != others.brawlID || !remembered["opps"].IsList()) return false;
    bool hasNews = false;
    for (const Value& entry : remembered["opps"].List()) {
        const Ptr<FactionFeudMember> member = entry.IsMap() ? others.GetMemberByID(entry["ID"].To<std::string>()) : nullptr;
        if (!member) continue;
        const std::string claimedID = entry["claimedID"].To<std::string>();
        Seen& seen = m_seen[member->ID];
        if (claimedID != member->claimedID) {
            seen.claimedID = claimedID.empty() || member->claimedID.empty() ? claimedID : "";
            if (seen.claimedID.empty()) seen.fightsWon.clear();
            hasNews = true;
        }
        List<bool> fights;
        for (const Value& isWon : entry["fightsWon"].List()) fights.Add(isWon.To<bool>());
        if (!IsBeginningOf(fights, seen.fightsWon)) continue;
        seen.fightsWon = fights;
        hasNews = true;
    }
    return hasNews;
}

// ---- News, one kind after the other

void Board::ShowRow(int row)
{
    const Ref<Tile>& opponent = m_others.tiles[size_t(row)];
    if (!opponent || !opponent->member) return;
    const Seen seen = m_seen.Get(opponent->member->ID);
    const bool isClaimed = !seen.claimedID.empty(), isOfPlayer = seen.claimedID == PlayerInfoScript::Player().ID;
    List<bool> lost;
    for (const bool isWon : seen.fightsWon) lost.Add(!isWon);
    opponent->ShowClaim(isClaimed, isOfPlayer);
    opponent->ShowFights(lost);
    const Ref<Tile> own = row < m_own.tiles.Count() ? m_own.tiles[size_t(row)] : nullptr;
    if (!own || !own->member) return;
    const bool isClaimer = isClaimed && own->member->ID == seen.claimedID; // or somebody without an opponent stands here
    own->ShowClaim(isClaimer, isOfPlayer);
    own->ShowFights(isClaimer ? seen.fightsWon : List<bool>());
}

Routine Board::PlayNews()
{
    co_await Until([] { return !InputLock::IsLocked(); }); // nothing lies over the board any more
    co_await RealSeconds(0.5);
    while (std::exchange(m_isStale, false)) {
        while (PlayFights()) co_await RealSeconds(0.35);
        if (EndClaims()) co_await RealSeconds(0.3);
        if (Regroup(/*isAnimated=*/true)) co_await RealSeconds(0.45);
        if (BeginClaims()) co_await RealSeconds(0.3);
        while (PlayFights()) co_await RealSeconds(0.35);
    }
}

// Each opponent as he is now, and what is shown of him.
List<Board::Row> Board::Rows()
{
    List<Row> rows;
    for (int row = 0; row < m_others.tiles.Count(); ++row) {
        const Ref<Tile>& tile = m_others.tiles[size_t(row)];
        const Ptr<FactionFeudMember> member = tile && tile->member ? FindOpponent(tile->member->ID) : nullptr;
        if (Seen* seen = member ? m_seen.Find(member->ID) : nullptr) rows.Add({row, member, seen});
    }
    return rows;
}

bool Board::PlayFights()
{
    bool hasPlayed = false, hasWon = false;
    for (const auto& [row, member, seen] : Rows()) {
        const bool isSameClaim = !seen->claimedID.empty() && (member->claimedID == seen->claimedID || member->claimedID.empty());
        if (!isSameClaim || !IsBeginningOf(seen->fightsWon, member->fightsWon)) continue;
        const int fight = seen->fightsWon.Count();
        const bool isWon = member->fightsWon[size_t(fight)];
        seen->fightsWon.Add(isWon);
        ShowRow(row);
        m_others.tiles[size_t(row)]->PopFight(fight, !isWon);
        const Ref<Tile> own = row < m_own.tiles.Count() ? m_own.tiles[size_t(row)] : nullptr;
        if (own && own->member && own->member->ID == seen->claimedID) own->PopFight(fight, isWon);
        hasPlayed = true;
        hasWon |= isWon;
    }
    if (hasPlayed) PlaySound(hasWon ? "Sounds/Claim" : "Sounds/Refused");
    return hasPlayed;
}

bool Board::EndClaims()
{
    bool hasPlayed = false;
    for (const auto& [row, member, seen] : Rows()) {
        if (seen->claimedID.empty() || seen->claimedID == member->claimedID) continue;
        *seen = {};
        ShowRow(row);
        m_others.tiles[size_t(row)]->Part(-kStep);
        if (const Ref<Tile> own = row < m_own.tiles.Count() ? m_own.tiles[size_t(row)] : nullptr) own->Part(kStep);
        hasPlayed = true;
    }
    return hasPlayed;
}

// Whoever has claimed an opponent moves opposite him; the others fill the free rows, the strongest first.
bool Board::Regroup(bool isAnimated)
{
    List<Ref<Tile>> free, order(std::max(m_own.tiles.size(), m_others.tiles.size()));
    for (const Ref<Tile>& tile : m_own.tiles)
        if (tile && tile->member) free.Add(tile);
    StableSort(free, [](const Ref<Tile>& a, const Ref<Tile>& b) { return IsStrongerMember(a->member, b->member); });
    for (int row = 0; row < m_others.tiles.Count(); ++row) {
        const Ref<Tile>& opponent = m_others.tiles[size_t(row)];
        if (!opponent || !opponent->member) continue;
        const Ptr<FactionFeudMember> member = FindOpponent(opponent->member->ID);
        const std::string claimer = isAnimated && member ? member->claimedID : m_seen.Get(opponent->member->ID).claimedID;
        const Ref<Tile> partner = free.Find([&](const Ref<Tile>& tile) { return !claimer.empty() && tile->member->ID == claimer; });
        if (!partner) continue;
        order[size_t(row)] = partner;
        free.Remove(partner);
    }
    for (Ref<Tile>& place : order) {
        if (place || free.empty()) continue;
        place = free.front();
        free.RemoveAt(0);
    }
    const bool hasChanged = order != m_own.tiles;
    m_own.tiles = order;
    Place(m_own, isAnimated);
    for (int row = 0; row < m_others.tiles.Count(); ++row) ShowRow(row); // who has moved leaves his old claim behind
    return hasChanged;
}

void Board::Place(const Side& side, bool isAnimated)
{
    for (int row = 0; row < side.tiles.Count(); ++row) {
        const Ref<Tile>& tile = side.tiles[size_t(row)];
        if (!tile) continue;
        const Vector2 place{0, -kRowHeight * float(row)};
        const Ref<RectTransform> frame = tile->GetComponent<RectTransform>();
        if (isAnimated) Tween::AnchoredPosition(frame, place, 0.4f).With(Ease::CubicInOut).InRealTime();
        else frame->SetAnchoredPosition(place);
    }
}

bool Board::BeginClaims()
{
    bool hasPlayed = false;
    for (const auto& [row, member, seen] : Rows()) {
        if (!member->isClaimed() || !seen->claimedID.empty()) continue;
        *seen = {member->claimedID, {}};
        ShowRow(row);
        m_others.tiles[size_t(row)]->Meet(-kStep);
        if (const Ref<Tile> own = row < m_own.tiles.Count() ? m_own.tiles[size_t(row)] : nullptr) own->Meet(kStep);
        hasPlayed = true;
    }
    if (hasPlayed) PlaySound("Sounds/Equip");
    return hasPlayed;
}

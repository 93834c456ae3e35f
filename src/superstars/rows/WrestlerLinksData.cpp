/*
 * Answers which superstar groups are linked to a given group, by category, and which eras and
 * stables a group belongs to. Each row joins groups through a link id. PostLoad builds the era and
 * stable lists that GetSSLinkList reads; the partner and era member maps are built by
 * GenerateLinks on the first question that needs them. GetSSListForCategory answers from the
 * stored partners, except for eras, where it lists the members of one era; IsSSHasLink goes
 * through it.
 */
#include "superstars/rows/WrestlerLinksData.h"
#include "data/FlatTable.h"
#include "data/tables/WrestlerLinks_generated.h"
#include "engine/core/Numbers.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include <utility>

FLAT_TABLE(41, WrestlerLinksDataManager, "db_WrestlerLinks.bin", WrestlerLinksFlatBuffer, ID)

std::string_view WrestlerLinksData::SS1() const { return View(raw->SS1()); }
std::string_view WrestlerLinksData::SS2() const { return View(raw->SS2()); }
std::string_view WrestlerLinksData::LinkID() const { return View(raw->Link()); }
// The part before the first underscore names the category: Era_X gives Era. Without an underscore
// the whole id is tried, and a name that is no category counts as Era.
SSLinkCategory WrestlerLinksData::Category() const { return Parse(LinkID().substr(0, LinkID().find('_')), SSLinkCategory::Era); }

void WrestlerLink::SetLink(const WrestlerLinksData& row, int ssIndex)
{
    const SSLinkCategory category = row.Category();
    if (category == SSLinkCategory::NoLink) return;
    // The link is stored with the other side of the row: for index 0, the group in SS1, the
    // partner is SS2, and the reverse for 1.
    if (ssIndex == 0 || ssIndex == 1) Links[size_t(category)].Link.Set(ssIndex == 0 ? row.SS2() : row.SS1(), std::string(row.LinkID()));
    if (category == SSLinkCategory::Era) EraType = row.LinkID();
}

// ---- The table

Ptr<WrestlerLinksData> WrestlerLinksDataManager::FindByNumber(std::string_view number) const
{
    int index;
    return TryParseNumber(number, index) ? GetData(index) : nullptr;
}

void WrestlerLinksDataManager::Clear()
{
    DataManager::Clear();
    // Reset together with the maps, or the next question would skip the build and answer from
    // empty ones.
    m_isGenerated = false;
    m_linksByGroup.clear();
    m_groupsByEra.clear();
    m_erasAndStablesByGroup.clear();
}

void WrestlerLinksDataManager::PostLoad()
{
    for (const Ptr<WrestlerLinksData>& row : GetDatabase()) SetEraAndStableLink(*row);
}

void WrestlerLinksDataManager::SetEraAndStableLink(const WrestlerLinksData& row)
{
    const Ptr<EraAndStableData> link = row.LinkID().empty() ? nullptr : EraAndStableDataManager::Instance().GetData(row.LinkID());
    if (!link) return;
    for (const std::string_view groupID : {row.SS1(), row.SS2()}) {
        List<Ptr<EraAndStableData>>& links = m_erasAndStablesByGroup.Make(groupID);
        if (!links.Contains(link)) links.Add(link);
    }
}

// For all groups in one pass, so that an answer does not depend on which group was asked for before.
void WrestlerLinksDataManager::GenerateLinks()
{
    if (std::exchange(m_isGenerated, true)) return;
    for (const Ptr<WrestlerLinksData>& row : GetDatabase()) {
        // Category() falls back to Era for text it cannot parse, so rows without a link must be
        // left out before it is asked.
        if (row->LinkID().empty()) continue;
        SetWrestlerLinkData(*row);
        if (row->Category() == SSLinkCategory::Era) SetEraLinkGroup(*row);
    }
}

void WrestlerLinksDataManager::SetWrestlerLinkData(const WrestlerLinksData& row)
{
    if (!row.SS1().empty()) m_linksByGroup.Make(row.SS1()).SetLink(row, 0);
    if (!row.SS2().empty()) m_linksByGroup.Make(row.SS2()).SetLink(row, 1);
}

// Only the first group of a row counts as a member of the era.
void WrestlerLinksDataManager::SetEraLinkGroup(const WrestlerLinksData& row)
{
    List<std::string>& groups = m_groupsByEra.Make(row.LinkID());
    if (!groups.Contains(row.SS1())) groups.emplace_back(row.SS1());
}

// ---- Questions

// The last era of the superstar that the group's rarest poster recruits.
static std::string FindEra(std::string_view groupID)
{
    std::string era;
    Ptr<PosterData> poster = PosterDataManager::Instance().GetMostRarePoster(groupID);
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    if (!recruit) return era;
    for (const Ptr<EraAndStableData>& stable : recruit->Stables())
        if (stable && stable->LinkCategory() == "Era") era = stable->ID;
    return era;
}

std::optional<WrestlerLinksDataManager::Partners> WrestlerLinksDataManager::GetSSListForCategory(
    std::string_view groupID, SSLinkCategory category)
{
    GenerateLinks();
    WrestlerLink* links = m_linksByGroup.Find(groupID);
    if (!links || category >= SSLinkCategory::NoLink) return {};
    if (category != SSLinkCategory::Era) return links->Links[size_t(category)].Link;

    // SetLink has filled this if the group stands in an era row; otherwise the poster decides, and
    // an era found that way is kept.
    if (links->EraType.empty()) links->EraType = FindEra(groupID);
    const List<std::string>* members = m_groupsByEra.Find(links->EraType);
    if (!members) return {};
    Partners partners;
    // The group asked about is not filtered out, so it can appear among its own partners.
    for (const std::string& member : *members) partners.Set(member, links->EraType);
    return partners;
}

bool WrestlerLinksDataManager::IsSSHasLink(std::string_view groupID, std::string_view linkID)
{
    for (SSLinkCategory category : All<SSLinkCategory>()) {
        std::optional<Partners> partners = GetSSListForCategory(groupID, category);
        // A category without an answer must not end the search, since a later one may hold the
        // link.
        if (!partners) continue;
        for (const auto& [partner, link] : *partners)
            if (link == linkID) return true;
    }
    return false;
}

List<Ptr<EraAndStableData>> WrestlerLinksDataManager::GetSSLinkList(std::string_view groupID)
{
    return m_erasAndStablesByGroup.Get(groupID);
}

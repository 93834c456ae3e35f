/*
 * Answers which superstar groups are linked, and by what. A table row names two groups and one
 * link id; the first query makes GetIndex() walk the rows once and file each link under both
 * groups, and Clear() drops that index along with the table. GetSSListForCategory() handles two
 * cases: categories below Era have stored partners, while Era goes from the group to its era and
 * then to that era's members. IsSSHasLink() builds on it, and GetSSLinkList() reads the index
 * directly.
 */
#include "superstars/WrestlerLinksData.h"
#include "data/FlatTable.h"
#include "data/tables/WrestlerLinks_generated.h"
#include "engine/core/Numbers.h"
#include "superstars/EraAndStableData.h"
#include "superstars/PosterData.h"
#include "superstars/WrestlerData.h"

FLAT_TABLE(41, WrestlerLinksDataManager, "db_WrestlerLinks.bin", WrestlerLinksFlatBuffer, ID)

std::string_view WrestlerLinksData::SS1() const { return View(raw->SS1()); }
std::string_view WrestlerLinksData::SS2() const { return View(raw->SS2()); }
std::string_view WrestlerLinksData::LinkID() const { return View(raw->Link()); }
// The category is the part of the link id before the first underscore: "Tag_12" gives "Tag".
// Without an underscore find() returns npos, and substr() then takes the whole id.
SSLinkCategory WrestlerLinksData::Category() const { return Parse(LinkID().substr(0, LinkID().find('_')), SSLinkCategory::Era); }

// The number is a row index written as text, not a row's ID. index has no initial value and is
// read only after parsing succeeds; otherwise the result is null.
Ptr<WrestlerLinksData> WrestlerLinksDataManager::FindByNumber(std::string_view number) const
{
    int index;
    return TryParseNumber(number, index) ? GetData(index) : nullptr;
}
// The index is derived from the rows, so it must go with them. Left in place, it would make
// GetIndex() return early and answer from the old table.
void WrestlerLinksDataManager::Clear()
{
    DataManager::Clear();
    m_index.reset();
}

WrestlerLinksDataManager::Index& WrestlerLinksDataManager::GetIndex()
{
    if (m_index) return *m_index;
    // Created before the loop because add() writes into it. A call to GetIndex() from within the
    // loop would therefore get the partly filled index.
    m_index.emplace();
    for (const Ptr<WrestlerLinksData>& row : GetDatabase()) {
        const std::string link(row->LinkID());
        if (link.empty()) continue;
        const SSLinkCategory category = row->Category();
        Ptr<EraAndStableData> eraOrStable = EraAndStableDataManager::Instance().GetData(link);
        // Called twice with the groups swapped, so a link can be found from either side. With SS1
        // "A" and SS2 empty, "A" is still filed and the second call returns at once.
        auto add = [&](std::string_view groupID, std::string_view partner) {
            if (groupID.empty()) return;
            Group& group = m_index->groups.Make(groupID);
            // Only categories below Era may index partners. An era is kept as a single id instead,
            // and if several era rows name a group, the last one wins.
            if (category < SSLinkCategory::Era) group.partners[size_t(category)].Set(partner, link);
            if (category == SSLinkCategory::Era) group.era = link;
            if (eraOrStable && !group.erasAndStables.Contains(eraOrStable)) group.erasAndStables.Add(eraOrStable);
        };
        add(row->SS1(), row->SS2());
        add(row->SS2(), row->SS1());
        // For an era row "A", "B", both groups receive the era above, but only "A" joins its
        // member list. Asking for the era partners of "B" then gives "A" and not "B" itself.
        if (category != SSLinkCategory::Era) continue;
        List<std::string>& groups = m_index->eras.Make(link); // only the first of each row
        if (!groups.Contains(row->SS1())) groups.Add(std::string(row->SS1()));
    }
    return *m_index;
}

// The last era of the superstar that the group's rarest poster recruits.
static std::string FindEra(std::string_view groupID)
{
    std::string era;
    Ptr<PosterData> poster = PosterDataManager::Instance().GetMostRarePoster(groupID);
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    // Without a poster or a recruit the era stays empty, which the caller treats as not found.
    if (!recruit) return era;
    for (const Ptr<EraAndStableData>& stable : recruit->Stables())
        if (stable && stable->LinkCategory() == "Era") era = stable->ID;
    return era;
}

// No value means an unknown group, a category past Era, or an era without a member list. A known
// group with no links in a lower category gets an empty Partners instead, so callers should tell
// the two apart.
std::optional<WrestlerLinksDataManager::Partners> WrestlerLinksDataManager::GetSSListForCategory(
    std::string_view groupID, SSLinkCategory category)
{
    Group* group = GetIndex().groups.Find(groupID);
    if (!group || category > SSLinkCategory::Era) return {};
    if (category < SSLinkCategory::Era) return group->partners[size_t(category)];
    // Era rows take precedence; the poster is asked only when they gave none. The answer is kept
    // in the index, but an empty one is looked up again on the next call. An empty era then finds
    // no members, since rows with an empty link are never indexed.
    if (group->era.empty()) group->era = FindEra(groupID);
    const List<std::string>* members = GetIndex().eras.Find(group->era);
    if (!members) return {};
    Partners partners;
    // The members may include the asking group itself. The link stored with each is the era's id,
    // which is what IsSSHasLink() compares.
    for (const std::string& member : *members) partners.Set(member, group->era);
    return partners;
}
// Not a pure lookup: reaching the Era category can fill in the group's missing era in the index.
bool WrestlerLinksDataManager::IsSSHasLink(std::string_view groupID, std::string_view linkID)
{
    for (SSLinkCategory category : All<SSLinkCategory>()) {
        std::optional<Partners> partners = GetSSListForCategory(groupID, category);
        if (!partners) continue;
        for (const auto& [partner, link] : *partners)
            if (link == linkID) return true;
    }
    return false;
}
// Returns a copy, so changing the list leaves the index alone. It holds only what the link rows
// gave; an era found through the poster is not added.
List<Ptr<EraAndStableData>> WrestlerLinksDataManager::GetSSLinkList(std::string_view groupID)
{
    const Group* group = GetIndex().groups.Find(groupID);
    return group ? group->erasAndStables : List<Ptr<EraAndStableData>>();
}

// RosterInventoryController: what the list shows.
#include "superstars/roster/RosterInventoryController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BuffData.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/CurrencyData.h"
#include "pvp/club/FightClubController.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"

#include <map>
#include <unordered_set>

using Superstars = RosterInventoryController::Superstars;
using Section = RosterSectionType;

// Builds the roster screen's list as a flat run of items: a heading, then the rows of tiles under
// it. RefreshRoster_R15 drives it: PopulateWrestlerList sorts superstars into member lists by how
// the player can get them, one grouping per tab turns the owned ones into sections, and ShowItems
// hands mItemList to the scroller. Those member lists are shared working state. Placing a tile
// through AddRowTileOwnedSS takes the superstar out of the list he waited in, so the order in
// which sections are added decides where he appears. GetWrestlerList and JumToSection later read
// what the last refresh left behind.
static std::string Text(std::string_view key) { return ZQXLocalization::Get(key); }
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
// Membership is tested against `gone` for each entry, so the two arguments must be different
// lists.
static void RemoveAll(Superstars& list, const Superstars& gone)
{
    if (!gone.empty()) list.RemoveIf([&](const Ptr<WrestlerItem>& superstar) { return gone.Contains(superstar); });
}
// Splits a list in two: the matches are returned and the rest stay. The partition is stable, so a
// list sorted beforehand gives two lists that are still sorted. The matches are copied before the
// erase, because both use the same iterators.
static Superstars TakeIf(Superstars& list, auto matches)
{
    const auto rest = std::stable_partition(list.begin(), list.end(), matches);
    Superstars taken(std::vector<Ptr<WrestlerItem>>(list.begin(), rest));
    list.erase(list.begin(), rest);
    return taken;
}
// Looks the row up by group and talent together, so the answer can change with a superstar's
// talent. Callers take null to mean that he can't be a mentor.
static Ptr<TrainerData> MentorRowOf(const WrestlerItem& superstar)
{
    return TrainerDataManager::Instance().GetMentorData(superstar.Form->GroupID(), superstar.Talent());
}

// ---- Who there is

void RosterInventoryController::PopulateWrestlerList(bool showOnlyOwned)
{
    // GatherOthers only appends and is skipped when just owned ones are wanted, so all five lists
    // must be emptied here or the last refresh would show through.
    for (Superstars* list : {&mWrestlerList, &mNewWrestlerList, &mGetInLootWrestlerList, &mGreyedoutWrestlerList, &mSecretWrestlerList})
        list->clear();
    // Only GatherOthers counts this up, so it stays 0 when the list is limited to owned or
    // exclusive superstars.
    mCollectionCount = 0;
    WrestlerToLootDict = GetAvailableWrestlerListInLoot();

    const bool onlyMentors = mTabMode == TabMode::Mentor;
    // An empty exclusive list means no restriction, and the whole inventory is taken. The filters
    // below then thin out mWrestlerList, not the player's inventory.
    if (mWrestlerExclusiveList.empty()) {
        Owned().SortWrestlerInventory();
        mWrestlerList = Owned().Wrestlers;
    }
    for (const Ptr<WrestlerItem>& wrestler : mWrestlerExclusiveList) {
        if (!wrestler || (mMode == MenuMode::FightCard && onlyMentors && !MentorRowOf(*wrestler))) continue;
        // Injured superstars go to the greyed-out list only on the fight card. RefreshRoster_R15
        // gives that list its own title in this mode.
        const bool isInjured = mMode == MenuMode::FightCard && wrestler->IsInjured();
        (isInjured ? mGreyedoutWrestlerList : mWrestlerList).Add(wrestler);
    }
    mWrestlerList = FilterListByGender(mWrestlerList, mSelectGender);
    mWrestlerList.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return !PassesFilters(*wrestler); });
    if (!showOnlyOwned) GatherOthers(onlyMentors);
}

// Everybody whom the player doesn't own: new ones from his posters first, then group by group.
void RosterInventoryController::GatherOthers(bool onlyMentors)
{
    std::unordered_set<std::string_view> known; // groups
    // Taken from the whole inventory, not from the filtered mWrestlerList. Otherwise an owned
    // superstar hidden by a filter would turn up again as one still to be found.
    for (const Ptr<WrestlerItem>& wrestler : Owned().Wrestlers) known.insert(wrestler->Form->GroupID());
    const auto isWelcome = [&](const Ptr<WrestlerItem>& wrestler) {
        return wrestler->Form && PassesFilters(*wrestler) && (!onlyMentors || MentorRowOf(*wrestler));
    };

    // A poster counts only while the player holds at least one and it leads to a row with a group.
    // The first accepted poster of a group marks that group as known, so two posters of one group
    // give one recruit.
    for (const auto& [poster, count] : Owned().Posters) {
        const Ptr<WrestlerData> row = poster && count > 0 ? poster->WrestlerToRecruit() : nullptr;
        if (!row || !row->SSGroup() || !IsOfChosenGender(*row->SSGroup()) || known.contains(row->GroupID())) continue;
        auto recruit = New<WrestlerItem>(row, 0);
        // The poster just found need not be the best one for this superstar, so the item is built
        // again from the one GetRecruitPoster picks.
        if (const Ptr<PosterData> best = recruit->GetRecruitPoster()) recruit = New<WrestlerItem>(best->WrestlerToRecruit(), 0);
        // Checked before the group is marked as known: a recruit who fails the filters leaves his
        // group open for another poster and for the walk over the groups below.
        if (!isWelcome(recruit)) continue;
        known.insert(row->GroupID());
        mNewWrestlerList.Add(recruit);
    }

    using Portrait = SSGroupData::PortraitState;
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        const Portrait portrait = group->InventoryPortraitState();
        if (!IsOfChosenGender(*group) || portrait == Portrait::Excluded) continue;
        // Counted before the test for known groups, so the total covers owned and recruitable
        // groups too. Only excluded portraits and the other gender are left out.
        ++mCollectionCount;
        if (known.contains(group->ID)) continue;
        const std::string id = WrestlerItem::GetLowestWrestlerIDOnSSGroup(group->ID);
        if (id.empty()) continue;
        const auto wrestler = New<WrestlerItem>(id, 0);
        if (!isWelcome(wrestler)) continue;
        if (subclassRequire != SuperstarStyleType::None && wrestler->GetSSSubClass() != subclassRequire) continue;
        // The order of these tests matters. An unknown portrait wins over loot, so such a
        // superstar stays secret even if loot offers him. The greyed-out list gets what is left,
        // without the tutorial superstar and the removed groups.
        if (portrait == Portrait::Unknown) mSecretWrestlerList.Add(wrestler);
        else if (WrestlerToLootDict.Contains(group->ID)) mGetInLootWrestlerList.Add(wrestler);
        else if (id != kTutorialSuperstar && !ListSSRemoved.Contains(group->ID)) mGreyedoutWrestlerList.Add(wrestler);
    }

    // Walks by reference to swap entries in place. A recruit below the rarity that shards lead to
    // is shown as that shard target instead, for example one of rarity 2 where the target is 3. A
    // target without a Form is ignored and the old entry stays.
    for (Ptr<WrestlerItem>& wrestler : mNewWrestlerList) {
        if (!wrestler->CanFuseOrRecruitByShard() || wrestler->GetIntRarity() >= wrestler->Form->SSGroup()->ShardTargetRarity()) continue;
        if (const Ptr<WrestlerItem> target = wrestler->GetShardTargetWrestlerItem(); target->Form) wrestler = target;
    }
    CheckRecruitByShard(mGetInLootWrestlerList);
    CheckRecruitByShard(mGreyedoutWrestlerList);
}

// ---- The list

void RosterInventoryController::RefreshRoster_R15()
{
    // The exclusive list doubles as the switch for showOnlyOwned: with one set, GatherOthers
    // doesn't run, and recruits, loot and secret superstars stay empty.
    const bool isExclusive = !mWrestlerExclusiveList.empty();
    UpdatePreMatchButtons();
    UpdateTotalTalent();
    mItemList.clear();
    MakePortraitMaterials();
    PopulateWrestlerList(isExclusive);
    WrestlerComparer comparer = BuildComparer();
    // Only mWrestlerList loses the excluded group. AddByLink still uses mExcludeSS as the
    // superstar whose partners it looks for.
    if (mExcludeSS)
        mWrestlerList.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->GroupID() == mExcludeSS->Form->GroupID(); });

    Section ownedSection = Section::Owned;
    // GetUpgradeReadySSList moves the ready ones out of mWrestlerList, so the grouping below lists
    // only the remainder. It also takes in the new recruits itself, which is why they are appended
    // to mWrestlerList only in the other branch.
    if (mSortType == SortType::Upgrades) {
        AddSection("!!ROSTER_SEC_UPGRADE", Section::Owned, GetUpgradeReadySSList(comparer));
    } else {
        if (mSortType == SortType::CollectionID) {
            ownedSection = Section::Available;
            // Replaces the player's chosen sorts in the member too, not just for this refresh, and
            // keeps only the direction.
            mSorts = {New<SortEntry>(SortTypeEnum::Rarity, mReverseSort)};
            comparer = WrestlerComparer(mSorts);
        }
        // Recruits join the owned ones here but stay in mNewWrestlerList as well. GetFinalList and
        // AddRowTileOwnedSS need that second entry to put them first and give them the recruit
        // tile.
        mWrestlerList.AddAll(mNewWrestlerList);
    }

    mCSSWrestlerList.clear();
    if (!cssConditionFilter.empty()) {
        const auto isInContest = [&](const Ptr<WrestlerItem>& wrestler) { return wrestler->MatchCSSCondition(cssConditionFilter); };
        // The owned matches are moved out, while those from the other two lists are only copied.
        // The latter leave their list when their tile is placed, so this section has to be added
        // before the loot and greyed-out ones.
        mCSSWrestlerList = TakeIf(mWrestlerList, isInContest);
        for (const Superstars* others : {&mGreyedoutWrestlerList, &mGetInLootWrestlerList})
            for (const Ptr<WrestlerItem>& wrestler : *others)
                if (isInContest(wrestler)) mCSSWrestlerList.Add(wrestler);
    }
    SkipInvasionUsedWrestlers();
    for (Superstars* list : {&mCSSWrestlerList, &mGetInLootWrestlerList, &mGreyedoutWrestlerList, &mSecretWrestlerList})
        comparer.Sort(*list); // the groupings sort the owned ones

    if (!mCSSWrestlerList.empty()) AddSection("!!R44_ROSTER_SEC_CSS", ownedSection, mCSSWrestlerList);
    if (!mWrestlerList.empty()) AddGrouping(ownedSection, comparer);
    if (mIsShowInvasionUsedWrestlerList && !mInvasionUsedWrestlerList.empty())
        AddSection(mInvasionUsedWrestlerListSectionText, Section::RequirementNotMet, mInvasionUsedWrestlerList);

    // Title and count are read when it is called, after the owned sections have taken their
    // superstars out. The heading therefore counts only those still waiting, and an emptied list
    // gets no heading.
    const auto addOthers = [&](std::string_view title, Section section, const Superstars& list, auto populate) {
        if (list.empty()) return;
        AddSectionTile(Text(title), list.Count(), section);
        AddRowTile(list, Bind(this, populate));
    };
    addOthers("!!ROSTER_SEC_GET_IN_LOOT", Section::Loot, mGetInLootWrestlerList, &ThisClass::PopulateLootJumpWrestlerTileR15);
    addOthers(mMode == MenuMode::FightCard ? "!!ROSTER_SEC_DEFEATED" : "!!ROSTER_SEC_TO_BE_FOUND", Section::Find, mGreyedoutWrestlerList,
        &ThisClass::PopulateGreyedoutWrestlerTileR15);
    addOthers("!!ROSTER_SEC_COMING_SOON", Section::Coming, mSecretWrestlerList, &ThisClass::PopulateSecretWrestlerTileR15);
    ShowItems();
}

void RosterInventoryController::ShowItems()
{
    // Without a scroller mItemList is still complete, so GetWrestlerList can use it.
    if (!scrollerController) return;
    scrollerController->SetData(mItemList);
    scrollerController->Reset();
}

// ---- Groupings of the owned ones

void RosterInventoryController::AddGrouping(Section ownedSection, const WrestlerComparer& comparer)
{
    switch (GetTabMode()) {
    case TabMode::Regular:
        // Requirements split the list only in the regular tab. The other tabs ignore
        // mCheckRequirement.
        if (mCheckRequirement) return AddByRequirement(comparer);
        return AddOwned(ownedSection, comparer);
    case TabMode::LT_Boost: return AddByContest(ownedSection, comparer);
    case TabMode::SS_Link: return AddByLink(comparer);
    case TabMode::Mentor: return AddByMentor(comparer);
    }
}

// With a required style, only matching superstars are listed and the rest are dropped from
// mWrestlerList, not moved to another section. Otherwise everybody goes under one heading chosen
// by gender.
void RosterInventoryController::AddOwned(Section ownedSection, const WrestlerComparer& comparer)
{
    if (subclassRequire != SuperstarStyleType::None) {
        Superstars ofStyle =
            TakeIf(mWrestlerList, [&](const Ptr<WrestlerItem>& wrestler) { return wrestler->GetSSSubClass() == subclassRequire; });
        mWrestlerList.clear();
        return AddSection(WrestlerItem::GetSubclassName(NameOf(subclassRequire)), Section::RequirementMet, GetFinalList(ofStyle, comparer));
    }
    // AddByContest may have moved everybody into its own section; without this a heading with the
    // count 0 would follow.
    if (mWrestlerList.empty()) return;
    static constexpr std::string_view kTitles[] = {
        "!!ROSTER_MALE_SUPERSTARS_OWNED", "!!ROSTER_FEMALE_SUPERSTARS_OWNED", "!!ROSTER_ALL_SUPERSTARS_OWNED"}; // by GenderType
    // Stored back in display order, because GetWrestlerList hands out mWrestlerList afterwards. It
    // must run before AddSection, which takes the recruits out of mNewWrestlerList and so would
    // change how they are classed.
    mWrestlerList = GetFinalList(mWrestlerList, comparer);
    AddSection(kTitles[size_t(mSelectGender)], ownedSection, mWrestlerList);
}

// Joins the conditions with " & ". With 2 trainers and the requirements A and B it reads: the
// title, the trainer text with 2 filled in, " & ", A, " & ", B. Without trainers the first
// requirement follows the title directly.
std::string RosterInventoryController::RequirementTitle() const
{
    std::string title = Text("!!ROSTER_SEC_REQUIREMENT_MET") + " ";
    const bool needsTrainers = mSSRequiredTrainerCount >= 1;
    if (needsTrainers) title += ZQXLocalization::FillTag("!!TRAINER_REQUIRED", "<count>", std::to_string(mSSRequiredTrainerCount));
    for (int i = 0; i < mRequiredSSGroupIDs.Count(); ++i) {
        const std::string& requirement = mRequiredSSGroupIDs[size_t(i)];
        if (requirement.empty()) continue;
        if (i > 0 || needsTrainers) title += " & ";
        title += PVEPrepScreenController::GetRequirementText(requirement);
    }
    return title;
}

// Splits owned, recruitable and loot superstars by whether GetWrestlerLockState reports a lock.
// The met section is placed first, and placing it removes its loot superstars from
// mGetInLootWrestlerList, so they can't be listed again below.
void RosterInventoryController::AddByRequirement(const WrestlerComparer& comparer)
{
    Superstars met;
    for (const Superstars* list : {&mWrestlerList, &mGetInLootWrestlerList})
        for (const Ptr<WrestlerItem>& wrestler : *list)
            if (!GetWrestlerLockState(wrestler)) met.Add(wrestler);
    RemoveAll(mWrestlerList, met);
    if (!met.empty()) AddSection(RequirementTitle(), Section::RequirementMet, GetFinalList(met, comparer));

    mNeedTrainerWrestlerList.clear();
    // Those left over who have enough trainer slots get the tile that leads to managing them. With
    // 2 trainers required, 2 unlocked slots qualify and 1 doesn't. Filled after the met section,
    // so nobody there gets that tile.
    if (mSSRequiredTrainerCount > 0)
        for (const Ptr<WrestlerItem>& wrestler : mWrestlerList)
            if (wrestler->GetUnlockedTrainerSlotCount() >= mSSRequiredTrainerCount) mNeedTrainerWrestlerList.Add(wrestler);
    Superstars notMet = std::exchange(mWrestlerList, {});
    notMet.AddAll(mGetInLootWrestlerList); // without those whose tiles stand above
    AddSection("!!ROSTER_SEC_REQUIREMENT_NOT_MET", Section::RequirementNotMet, GetFinalList(notMet, comparer));
    mGetInLootWrestlerList.clear();
    mNeedTrainerWrestlerList.clear();
}

// Finds the tour by where the roster was opened from: a versus tournament, then the club screen,
// then a faction feud, then the active quest. The first open place decides, even if it has no
// tour.
Ptr<CSSTourDataBase_R48> RosterInventoryController::OpenContestTour() const
{
    const auto find = [&]() -> Ptr<CSSTourDataBase_R48> {
        const Ref<PVPHubController> versus = mMode == MenuMode::PVP_OffenseSelect ? PVPHubController::Instance() : nullptr;
        if (versus && versus->CurrentTournament) return versus->CurrentTournament->GetCSSTourData(/*insideCSSTab=*/false);
        // Offense selection without a running tournament also ends here, so it never falls through
        // to the club, feud or quest.
        if (mMode != MenuMode::WrestlerSelect && mMode != MenuMode::FightCard && mMode != MenuMode::FactionFeud) return nullptr;

        const Ref<UIManager> screens = UIManager::Instance();
        if (const Ref<FightClubController> club = screens->TryGetScreen<FightClubController>()) return club->cssTourData;
        const Ref<FactionFeudManager> feuds = screens->TryGetScreen<FactionFeudController>() ? FactionFeudManager::Instance() : nullptr;
        if (feuds && feuds->curFactionFeud) return feuds->curFactionFeud->GetCSSTourData();
        const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
        return quest ? quest->GetCSSTourData() : nullptr;
    };
    const Ptr<CSSTourDataBase_R48> tour = find();
    const Ptr<CSSTourDataSchedule_R44> schedule = tour ? tour->GetCurrentSchedule() : nullptr;
    // The schedule is tested first, as it can only be set when there is a tour; that keeps the
    // calls on `tour` off a null pointer. A tour already completed for this schedule counts as
    // none.
    return schedule && tour->IsRBEActive() && !tour->IsCompletedForCurrentSchedule(schedule) ? tour : nullptr;
}

// The stars of the current contest first, also those who can still be won for it.
void RosterInventoryController::AddByContest(Section ownedSection, const WrestlerComparer& comparer)
{
    mCSSWrestlerList.clear();
    if (const Ptr<CSSTourDataBase_R48> tour = OpenContestTour()) {
        for (const Superstars* list : {&mWrestlerList, &mGetInLootWrestlerList, &mGreyedoutWrestlerList})
            for (const Ptr<WrestlerItem>& wrestler : *list)
                if (tour->IsCSSAndActive(*wrestler)) mCSSWrestlerList.Add(wrestler);
        // Only the owned list is cleaned here. Loot and greyed-out superstars leave their lists
        // when AddSection places their tiles.
        RemoveAll(mWrestlerList, mCSSWrestlerList);
        comparer.Sort(mCSSWrestlerList);
    }
    if (!mCSSWrestlerList.empty()) AddSection("!!R44_ROSTER_SEC_CSS", ownedSection, mCSSWrestlerList);
    AddOwned(ownedSection, comparer);
}

// Shows the partners of mExcludeSS by category, then everybody without a link. One superstar may
// stand under several links, so `used` collects the partners over all categories and the last
// section is what remains.
void RosterInventoryController::AddByLink(const WrestlerComparer& comparer)
{
    // Partners are searched only in mWrestlerList, so loot superstars must be in it for the
    // search. Those without a link are taken out again at the end and keep their place in the loot
    // section.
    mWrestlerList.AddAll(mGetInLootWrestlerList);
    const std::string base(mExcludeSS ? mExcludeSS->Form->GroupID() : "");
    // The tiles of a category take superstars out of these, but each category may show them again.
    const Superstars inLoot = mGetInLootWrestlerList, recruitable = mNewWrestlerList;
    Superstars used;
    using enum SSLinkCategory;
    for (SSLinkCategory category : {TagTeam, Family, Country, Stable, Brand, Era}) {
        mGetInLootWrestlerList = inLoot;
        mNewWrestlerList = recruitable;
        AddLinkGroupCategory(base, category, used, comparer);
    }
    // The last category took superstars out as well. The recruits need restoring too, or those
    // without a link would lose their first place and their recruit tile in the section below.
    mGetInLootWrestlerList = inLoot;
    mNewWrestlerList = recruitable;
    RemoveAll(mWrestlerList, used);
    RemoveAll(mGetInLootWrestlerList, used);
    RemoveAll(mWrestlerList, mGetInLootWrestlerList);
    if (mWrestlerList.empty()) return;
    mWrestlerList = GetFinalList(mWrestlerList, comparer);
    AddSection("!!ROSTER_SEC_NO_LINK", Section::Owned, mWrestlerList);
}

// Groups the partners by link and gives each link a heading and rows. The partner table names
// groups, so each is matched to a superstar in mWrestlerList; a group with nobody there is
// skipped.
void RosterInventoryController::AddLinkGroupCategory(
    std::string_view baseGroup, SSLinkCategory category, Superstars& used, const WrestlerComparer& comparer)
{
    const auto partners = WrestlerLinksDataManager::Instance().GetSSListForCategory(baseGroup, category);
    if (!partners) return;
    Map<std::string, Superstars> byLink;
    for (const auto& [group, link] : *partners) {
        Superstars& linked = byLink.Make(link);
        const Ptr<WrestlerItem> partner =
            mWrestlerList.Find([&](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->GroupID() == group; });
        if (!partner) continue;
        linked.Add(partner);
        if (!used.Contains(partner)) used.Add(partner);
    }
    for (auto& [link, linked] : byLink) {
        const Ptr<EraAndStableData> record = EraAndStableDataManager::Instance().GetData(link);
        // Make creates an entry even for links whose partners weren't found, so empty ones are
        // dropped here before they get a heading.
        if (!record || linked.empty()) continue;
        linked = GetFinalList(linked, comparer);
        AddSectionTile(Text(record->Name()), linked.Count(), Section::Link, baseGroup, record);
        AddRowTileOwnedSS(linked, record);
    }
}

// Those who can be mentors, by what they raise: scores first, then currencies by name. Nobody else is listed.
void RosterInventoryController::AddByMentor(const WrestlerComparer& comparer)
{
    using Boost = TrainerData::MentorBoostType;
    Map<Boost, Superstars> byScore;
    std::map<std::string, Superstars> byCurrency;
    // The exchange empties mWrestlerList while its old content is walked, so superstars without a
    // mentor row disappear from it for good.
    for (const Ptr<WrestlerItem>& wrestler : std::exchange(mWrestlerList, {})) {
        const Ptr<TrainerData> mentor = MentorRowOf(*wrestler);
        if (!mentor) continue;
        if (mentor->MentorCollectionID() != Boost::Currency) byScore.Make(mentor->MentorCollectionID()).Add(wrestler);
        else if (const Ptr<CurrencyData> currency = mentor->GetMentorBoostCurrencyData())
            byCurrency[currency->CurrencyName()].Add(wrestler);
    }

    // Compared at the end rather than testing for an empty list, because a contest section may
    // already stand in mItemList.
    const int itemsBefore = mItemList.Count();
    const auto add = [&](std::string_view title, Superstars* mentors) {
        if (!mentors) return;
        comparer.Sort(*mentors);
        AddSection(title, Section::Owned, *mentors);
    };
    // Each score type is shown only through its own line here. Mentors stored under a type without
    // such a line would get no section.
    add("!!R49_ROSTER_SEC_MENTOR_BUFF_FEUD", byScore.Find(Boost::FactionFeudScore));
    add("!!R49_ROSTER_SEC_MENTOR_BUFF_SHOWDOWN", byScore.Find(Boost::ShowdownScore));
    add("!!R49_ROSTER_SEC_MENTOR_BUFF_STIPULATION", byScore.Find(Boost::StipulationScore));
    for (auto& [currency, mentors] : byCurrency) add(currency, &mentors);
    if (mItemList.Count() == itemsBefore) AddSectionTile(Text("!!R49_ROSTER_SEC_MENTOR_NO_AVAILABLE"), 0, Section::Owned);
}

// ---- Order within a section

// Posts of an invasion are open to those, too, who are needed elsewhere.
bool RosterInventoryController::ShowsLocks() const { return mMode != MenuMode::Inventory && mMode != MenuMode::Invasion_DefenseSelect; }

// Who can be recruited comes first, then the player's own, then those of them who are locked. The others follow, and are left
// in the given list.
Superstars RosterInventoryController::GetFinalList(Superstars& list, const WrestlerComparer& comparer)
{
    // Built from the inventory because the given list can mix owned, recruitable and loot
    // superstars. An owned group overrides New below.
    std::unordered_set<std::string_view> owned;
    for (const Ptr<WrestlerItem>& wrestler : Owned().Wrestlers) owned.insert(wrestler->Form->GroupID());
    // The order of these names is the display order, as they index byClass and the parts are
    // joined in turn. A sorted list of A locked, B new, C free and D from loot becomes B, C, A, D,
    // and the given list keeps only D.
    enum Class { New, Free, Locked, Other };
    Superstars byClass[4];
    comparer.Sort(list);
    for (const Ptr<WrestlerItem>& wrestler : list) {
        Class where = mNewWrestlerList.Contains(wrestler) ? New : Other;
        if (owned.contains(wrestler->Form->GroupID())) where = ShowsLocks() && GetWrestlerLockState(wrestler) ? Locked : Free;
        byClass[where].Add(wrestler);
    }
    list = byClass[Other];
    Superstars result;
    for (const Superstars& part : byClass) result.AddAll(part);
    return result;
}

// Those with whom something can be done now; the most rewarding first.
Superstars RosterInventoryController::GetUpgradeReadySSList(const WrestlerComparer& comparer)
{
    // Returns the place in the order, 1 first, with 0 for nothing to do. Filling a hollow star
    // counts only if neither fusing nor evolving is possible, so a superstar who could fill and
    // fuse gets 2. For move upgrades alone, a superstar at maximum level gets 5, the others 6.
    const auto findUpgrade = [](WrestlerItem& w) {
        const bool hasAllMoves = w.IsAllMovesAtMaxLevel();
        const bool isReadyToEvolve = hasAllMoves && w.IsMaxLevel() && (w.CanAwakening() || w.CanEvolve()) && w.IsEvoRequiredTokenMeet();
        const bool canFuse = w.CanFuse();
        if (w.IsHasHollowRarity() && w.CanFillUpHollowStar(1) && !canFuse && !isReadyToEvolve) return 1;
        if (canFuse) return 2;
        if (hasAllMoves && w.IsEvoAvailable()) return 3;
        if (hasAllMoves && w.IsAwakeningAvailable()) return 4;
        if (!w.IsMoveUpgradeAvailable()) return 0;
        return w.IsMaxLevel() ? 5 : 6;
    };

    // Copies the recruits, so that they stay in mNewWrestlerList and get their recruit tile later.
    // byUpgrade has 7 places for the results 0 to 6.
    Superstars ready = mNewWrestlerList, byUpgrade[7], locked;
    comparer.Sort(ready);
    SkipInvasionUsedWrestlers();
    // Must come before the split: each group then keeps the comparer's order without a sort of its
    // own.
    comparer.Sort(mWrestlerList);
    for (const Ptr<WrestlerItem>& wrestler : mWrestlerList) byUpgrade[findUpgrade(*wrestler)].Add(wrestler);
    // Those with nothing to do return to mWrestlerList for the normal sections. The exchange
    // leaves place 0 empty, so the loop over all places adds nothing from it.
    mWrestlerList = std::exchange(byUpgrade[0], {});
    for (const Superstars& upgrade : byUpgrade) ready.AddAll(upgrade);

    // Locked superstars lose their place by upgrade and go to the end, in the comparer's order
    // alone.
    locked = TakeIf(ready, [&](const Ptr<WrestlerItem>& wrestler) { return GetWrestlerLockState(wrestler); });
    comparer.Sort(locked);
    ready.AddAll(locked);
    if (subclassRequire != SuperstarStyleType::None)
        ready.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return wrestler->GetSSSubClass() != subclassRequire; });
    return ready;
}

// ---- Headings and rows

void RosterInventoryController::AddSection(std::string_view title, Section section, const Superstars& list)
{
    AddSectionTile(Text(title), list.Count(), section);
    AddRowTileOwnedSS(list);
}

// The description for the opponent is asked for only because the call fills both strings. An empty
// result tells the callers to fall back on the category's own description.
static std::string DescribeCategory(const EraAndStableData& category)
{
    std::string own, opponent;
    BuffData::GetBuffDescription(category, own, opponent);
    return own;
}

// The category and the base superstar are optional and only link sections pass them. The heading
// carries its own callback, which fills a cell when the scroller asks for it.
void RosterInventoryController::AddSectionTile(
    const std::string& title, int count, Section section, std::string_view linkBase, const Ptr<EraAndStableData>& category)
{
    const auto heading = New<RosterInventorySection>();
    heading->Title = title;
    heading->Count = count;
    heading->Section = section;
    if (category) {
        heading->tooltipID = category->ID;
        heading->HeaderDescription = DescribeCategory(*category);
        if (heading->HeaderDescription.empty()) heading->HeaderDescription = Text(category->Description());
    }
    if (const Ptr<SSGroupData> group = linkBase.empty() ? nullptr : SSGroupDataManager::Instance().GetData(linkBase))
        heading->LinkBaseSSID = group->PortraitTexture();
    heading->DataPopulateCallback = Bind(this, &RosterInventoryController::PopulateSectionTile);
    mItemList.Add(heading);
}

void RosterInventoryController::PopulateSectionTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const Ref<RosterInventorySectionScript> heading = cell->GetComponent<RosterInventorySectionScript>())
        heading->Populate(As<RosterInventorySection>(row));
}

// The cell must carry the row script; one without it is left as it is.
void RosterInventoryController::PopulateRowTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const Ref<RosterInventoryRowScript> tiles = cell->GetComponent<RosterInventoryRowScript>())
        tiles->Populate(As<RosterInventoryRow>(row));
}

// Begins a new row when the last one is full. `category`: it stands in the first place of the first row.
void RosterInventoryController::AddTiles(const Superstars& list, Function<TilePopulateDelegate, const Ptr<WrestlerItem>&> choose,
    const Ptr<EraAndStableData>& category, std::string_view description)
{
    // Wrestlers and populate grow together, so the same index means the same tile in both. If a
    // row holds 5, a category icon and 10 superstars take 11 places and fill rows of 5, 5 and 1.
    // An empty list adds no row, not even for the icon.
    Ptr<RosterInventoryRow> row;
    const auto begin = [&] {
        row = NewRow();
        mItemList.Add(row);
    };
    const auto place = [&](const Ptr<WrestlerItem>& wrestler, TilePopulateDelegate populate) {
        if (!row || row->Wrestlers.size() == row->Tiles()) begin();
        row->Wrestlers.Add(wrestler);
        row->populate.Add(std::move(populate));
    };
    if (category && !list.empty()) {
        // The icon takes a place with a null superstar, so whoever walks row->Wrestlers must
        // expect null. Placing it also creates the row that the next lines write to.
        place(nullptr, nullptr);
        row->bHeaderIcon = true;
        row->tooltipID = category->ID;
        row->strHeaderTexture = category->LogoTexture();
        row->HeaderDescription = DescribeCategory(*category);
        if (row->HeaderDescription.empty()) row->HeaderDescription = description.empty() ? category->Description() : description;
    }
    // `choose` runs once per superstar and in display order. That matters because the one from
    // AddRowTileOwnedSS changes the waiting lists.
    for (const Ptr<WrestlerItem>& wrestler : list) place(wrestler, choose(wrestler));
}

// So that there is room for a first choice.
void RosterInventoryController::AddEmptyRow() { mItemList.Add(NewRow()); }

Ptr<RosterInventoryRow> RosterInventoryController::NewRow()
{
    static constexpr float kEdges = 48; // of the list
    // The width is read when the row is made: a list 1048 wide gives a row of 1000. Rows made
    // earlier keep their width until the list is built again.
    const auto row = New<RosterInventoryRow>(GetObject().GetRectTransform().GetSize().x - kEdges);
    row->DataPopulateCallback = Bind(this, &RosterInventoryController::PopulateRowTile);
    return row;
}

// Gives every superstar the same tile and takes nobody out of a waiting list, so it can be used
// directly on those lists.
void RosterInventoryController::AddRowTile(const Superstars& list, const TilePopulateDelegate& populate)
{
    AddTiles(list, [&](const Ptr<WrestlerItem>&) { return populate; });
}

// Picks each tile by the list in which the superstar is waiting. `list` must not be one of those
// four lists, because they lose entries while it is being walked.
void RosterInventoryController::AddRowTileOwnedSS(
    const Superstars& list, const Ptr<EraAndStableData>& category, std::string_view description)
{
    const TilePopulateDelegate owned = Bind(this, &ThisClass::PopulateWrestlerTileR15);
    const TilePopulateDelegate used = Bind(this, &ThisClass::PopulateInvasionUsedWrestlers);
    const std::pair<Superstars*, TilePopulateDelegate> others[] = {
        {&mNewWrestlerList, Bind(this, &ThisClass::PopulateNewWrestlerTileR15)},
        {&mGetInLootWrestlerList, Bind(this, &ThisClass::PopulateLootJumpWrestlerTileR15)},
        {&mGreyedoutWrestlerList, Bind(this, &ThisClass::PopulateGreyedoutWrestlerTileR15)},
        {&mNeedTrainerWrestlerList, Bind(this, &ThisClass::PopulateGoToManageWrestlerTileR15)},
    };
    AddTiles(
        list,
        [&](const Ptr<WrestlerItem>& wrestler) {
            if (!mWrestlerExclusiveList.empty()) return owned;
            // Whoever has a tile here gets none in a later section.
            for (const auto& [waiting, populate] : others)
                if (waiting->Remove(wrestler)) return populate;
            return mInvasionUsedWrestlerList.Contains(wrestler) ? used : owned;
        },
        category, description);
}

// ---- What others ask of the list

void RosterInventoryController::JumToSection(Section section)
{
    // Several headings can share a section type, such as one for each link; the first one is
    // centred. Rows fail the cast and are passed over.
    const Ptr<MultiViewScrollerData> heading = mItemList.Find([&](const Ptr<MultiViewScrollerData>& item) {
        const Ptr<RosterInventorySection> candidate = As<RosterInventorySection>(item);
        return candidate && candidate->Section == section;
    });
    if (heading && scrollerController) scrollerController->CenteringCell(heading);
}

// Adds up the heights of the active cells until the first cell's name comes up again. Cells A of
// 100, B of 50 and another A give 150. Without a scroller or cells it is 0.
float RosterInventoryController::GetInventoryHeight() const
{
    const List<Ref<SceneObject>> cells = scrollerController ? scrollerController->GetActiveCells() : List<Ref<SceneObject>>();
    float height = 0;
    for (const Ref<SceneObject>& cell : cells) {
        if (cell != cells.front() && cell->GetName() == cells.front()->GetName()) break;
        height += cell->GetRectTransform().GetSize().y;
    }
    return height;
}

Ref<SceneObject> RosterInventoryController::GetScrollerRoot() const
{
    return scrollerController ? Ref<SceneObject>(&scrollerController->GetContainerRoot()->GetObject()) : nullptr;
}

// Returns the superstars that belong with `current`, as the last refresh left them. Sorted by
// collection or upgrades, it reads the rows themselves, since mWrestlerList doesn't hold everybody
// shown there; otherwise it picks the list that `current` comes from.
Superstars RosterInventoryController::GetWrestlerList(const Ptr<WrestlerItem>& current) const
{
    Superstars result;
    if (mSortType == SortType::CollectionID || mSortType == SortType::Upgrades) {
        for (const Ptr<MultiViewScrollerData>& item : mItemList)
            if (const Ptr<RosterInventoryRow> row = As<RosterInventoryRow>(item))
                for (const Ptr<WrestlerItem>& wrestler : row->Wrestlers)
                    if (wrestler) result.Add(wrestler);
        return result;
    }
    if (!current || !current->Form) return mWrestlerList;

    const auto isCurrent = [&](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->GroupID() == current->Form->GroupID(); };
    const bool isOwned = current->IsPlayerHas();
    // mWrestlerList can mix owned superstars with recruits, so only those of the same kind as
    // `current` are kept.
    for (const Ptr<WrestlerItem>& wrestler : mWrestlerList)
        if (wrestler->IsPlayerHas() == isOwned) result.Add(wrestler);
    if (isOwned) return result;
    // `current` is a recruit here. Only those who can be had by shards stay, and of these only the
    // ones without a poster that already reaches the shard target: a poster at 3 with a target of
    // 3 drops the superstar.
    if (result.Any(isCurrent)) {
        result.RemoveIf([](const Ptr<WrestlerItem>& wrestler) {
            const Ptr<PosterData> poster = wrestler->GetFusePoster() ? wrestler->GetRecruitPoster() : nullptr;
            const bool isPosterBetter = poster && poster->GetPosterIntRarityAndTier() >= wrestler->Form->SSGroup()->ShardTargetRarity();
            return !wrestler->CanFuseOrRecruitByShard() || isPosterBetter;
        });
        return result;
    }
    // The order settles which list is returned if `current` stands in more than one. A superstar
    // found in none gets the full mWrestlerList.
    for (const Superstars* list : {&mGetInLootWrestlerList, &mGreyedoutWrestlerList, &mSecretWrestlerList, &mNeedTrainerWrestlerList})
        if (list->Any(isCurrent)) return *list;
    return mWrestlerList;
}

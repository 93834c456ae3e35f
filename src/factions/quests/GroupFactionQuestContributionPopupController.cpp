#include "factions/quests/GroupFactionQuestContributionPopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/home/FactionNudgePopupController_R47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "factions/members/FactionRosterController.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "items/CurrencyData.h"
#include "social/DeepLinkManager.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Popup = GroupFactionQuestContributionPopupController;
using Row = GroupFactionQuestContributionDetailTile;

DESCRIBE(GroupFactionQuestContributionDetailTile)
{
    TEMPLATE("Prefabs/Factions/QuestRank");
    FIELDS(roleText, questIcon, leaderRoleBG, nudgeBell)
    BUTTONS(OnClickTile, OnClickNudge)
}
DESCRIBE(GroupFactionQuestContributionPopupController)
{
    TEMPLATE("Prefabs/frontEnd_GroupFactionQuestContribution_r47");
    FIELDS(scroller, dropDown, dropDownText, questDesc, questProgressText, currencyValue, questIcon, currencyIcon, questProgress)
    FIELDS(goQuestBtn, claimedGroup, questCompleteGroup, stepButtons)
    BUTTONS(OnClickDropDown, PreviouseQuest, NextQuest, OnClickClaimReward, OnClickGoQuest, ShowGroupQuestCurrencyInfo)
}

static GroupFactionQuestManager& Quests() { return *FactionManager_r47::Instance()->GroupFactionQuestManager; }

// ---- A member

// Some kinds count what has a picture of its own.
static Ptr<CurrencyData> CurrencyOf(GroupFactionQuestType type)
{
    const char* id = type == GroupFactionQuestType::CollectSoloQuestStar   ? "R47_SoloQuestStar"
                     : type == GroupFactionQuestType::SpendFactionCurrency ? "R47_FactionCurrency"
                     : type == GroupFactionQuestType::HealMembers          ? "FactionToken"
                                                                           : "";
    return CurrencyDataManager::Instance().GetData(id);
}

void Row::Show(const Line& line)
{
    m_line = line;
    userData = AllianceManager::Instance()->GetAllianceUserData(line.userId);
    ShowPlace(line.rank, line.points);
    ShowName(userNameText, line.name);
    Write(roleText, userData ? userData->GetRoleName() : AllianceUserData::LoadLocalizedRole(AllianceManager::ROLE_RECRUIT));
    Switch(leaderRoleBG, userData && userData->Role == AllianceManager::ROLE_LEADER);
    if (const Ptr<CurrencyData> currency = CurrencyOf(line.quest->form->Type)) currency->LoadTextureToImage(questIcon);
    else if (!line.quest->form->Icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(line.quest->form->Icon, questIcon);
    DrawBell();
}

void Row::DrawBell()
{
    const bool mayNudge = userData && AllianceManager::IsInFaction() && m_line.userId != PlayerInfoScript::Player().ID &&
                          FactionManager_r47::ShouldShowNudgeButton(AllianceManager::Instance()->PlayerAlliance->ID);
    Switch(nudgeBell, mayNudge);
    if (mayNudge) nudgeBell->SetAlpha(FactionNudgePopupController_R47::IsResting(userData->NudgeCountdown) ? 0.3f : 1);
}

void Row::OnClickTile()
{
    if (userData && AllianceManager::IsInFaction())
        FactionPlayerProfileController::OpenPlayerProfile(m_line.userId, AllianceManager::Instance()->PlayerAlliance);
}
void Row::OnClickNudge()
{
    if (userData) FactionNudgePopupController_R47::Open(userData, Bind(this, [](Row& self, bool) { self.DrawBell(); }));
}

// ---- The quest

Routine Popup::PushRoutine(Ptr<ScreenInfo> info)
{
    currentQuestIndex = info ? info->TryGet<int>("QuestIndex") : 0;
    Populate();
    co_await UIScreen::PushRoutine(info);
}

void Popup::OnEnabled()
{
    ::Follow(this, GroupFactionQuestManager::OnGroupQuestOrderChanged, &Popup::OnOrderChanged);
    ::Follow(this, GroupFactionQuestManager::OnGroupQuestUpdated, &Popup::OnQuestsUpdated);
    ::Follow(this, GroupFactionQuestManager::OnContributionDataUpdated, &Popup::Populate);
    ::Follow(this, ICMultiplayerEvent::onProcessSetMemberRankV2,
        [](Popup& self, const Ptr<AllianceUserData>&, const std::string&) { self.ShowRows(); });
    ::Follow(
        this, ICMultiplayerEvent::onProcessTransferOwnership, [](Popup& self, const std::string&, const std::string&) { self.ShowRows(); });
}
void Popup::OnDestroyed() { Follow(nullptr); }

void Popup::OnFocus()
{
    UIScreen::OnFocus();
    ShowRows();
}
void Popup::OnLostFocus()
{
    dropDown->Close();
    UIScreen::OnLostFocus();
}

void Popup::Follow(const Ptr<GroupFactionQuest>& next)
{
    if (quest) quest->OnProgressChange -= Bind(this, &Popup::PopulateUI);
    quest = next;
    if (quest) quest->OnProgressChange += Bind(this, &Popup::PopulateUI);
}

void Popup::Populate()
{
    Follow(Quests().GetQuestByIndex(currentQuestIndex));
    currentSortState = Order::Most;
    List<DropDownMenu::Choice> choices;
    for (const char* text : {"!!R47_MOST_CONTRIBUTION", "!!R47_LEAST_CONTRIBUTION", "!!R47_ALPHABETICAL"})
        choices.Add({choices.Count(), ZQXLocalization::Get(text)});
    dropDown->Fill(choices, int(currentSortState), Bind(this, &Popup::SetOrder));
    Write(dropDownText, choices[size_t(currentSortState)].label);
    GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(currencyIcon);
    Switch(stepButtons, Quests().availableQuests.Count() > 1);
    if (quest && !quest->form->Icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(quest->form->Icon, questIcon);
    PopulateUI();
}

void Popup::PopulateUI()
{
    Write(questDesc, quest ? quest->form->Desc() : "");
    Switch(goQuestBtn, quest && !quest->IsCompleted());
    Switch(claimedGroup, quest && quest->isClaimed);
    Switch(questCompleteGroup, quest && quest->IsClaimable());
    if (quest) {
        questProgress->SetLimits(0, float(std::max(quest->maxProgress, 1)));
        questProgress->SetValue(float(quest->progress));
        const auto number = [](int count) { return ZQXLocalization::GetFormattedNumber(count); };
        Write(questProgressText, quest->isClaimed ? ZQXLocalization::Get("!!R47_GROUP_QUEST_COMPLETED")
                                                  : number(quest->progress) + "/" + number(quest->maxProgress));
        Write(currencyValue, "x" + Grouped(quest->groupPointReward));
    }
    ShowRows();
}

void Popup::Step(int by)
{
    const int count = Quests().availableQuests.Count();
    if (count == 0) return;
    currentQuestIndex = (currentQuestIndex + by + count) % count;
    Populate();
}

// ---- Who has done how much

void Popup::Sort(List<GroupFactionQuestContributionData>& rows, Order order)
{
    StableSort(rows, [order](const GroupFactionQuestContributionData& a, const GroupFactionQuestContributionData& b) {
        if (order == Order::Alphabet || a.contributionPoint == b.contributionPoint) return ToLower(a.username) < ToLower(b.username);
        return order == Order::Least ? a.contributionPoint < b.contributionPoint : a.contributionPoint > b.contributionPoint;
    });
}

void Popup::ShowRows()
{
    List<Row::Line> lines;
    if (quest) {
        if (std::exchange(quest->currentSortState, int(currentSortState)) != int(currentSortState))
            Sort(quest->contributionData, currentSortState);
        for (const GroupFactionQuestContributionData& row : quest->contributionData)
            lines.Add({lines.Count() + 1, row.userID, row.username, row.contributionPoint, quest});
    }
    scroller->ShowPlaces(lines, &Row::Show);
    const auto own = std::ranges::find(lines, PlayerInfoScript::Player().ID, &Row::Line::userId);
    if (own == lines.end()) return scroller->HideOwnPlace();
    scroller->ShowOwnPlace<Row>([&](Row& row) { row.Show(*own); });
}

void Popup::OnClickDropDown() { dropDown->Toggle(); }
void Popup::SetOrder(int order)
{
    currentSortState = Order(order);
    static constexpr const char* kTexts[] = {"!!R47_MOST_CONTRIBUTION", "!!R47_LEAST_CONTRIBUTION", "!!R47_ALPHABETICAL"};
    Write(dropDownText, ZQXLocalization::Get(kTexts[order]));
    dropDown->SetChosen(order);
    ShowRows();
}

// ---- What happens meanwhile

void Popup::OnOrderChanged(float)
{
    const int index = quest ? Quests().GetGroupQuestIndex(quest) : -1;
    if (index < 0) return Populate();
    currentQuestIndex = index;
}
// The same quest is another object now.
void Popup::OnQuestsUpdated()
{
    const int index = quest ? Quests().GetGroupQuestIndex(Quests().GetQuestByID(quest->form->ID)) : -1;
    currentQuestIndex = std::max(index, 0);
    Populate();
}

// ---- Buttons

void Popup::OnClickClaimReward()
{
    if (!quest || !quest->IsClaimable() || std::exchange(isClaiming, true)) return;
    quest->SendClaim(Bind(this, [claimed = quest](Popup& self, bool isGranted) { self.OnClaimed(claimed, isGranted); }));
}
void Popup::OnClaimed(const Ptr<GroupFactionQuest>& claimed, bool isGranted)
{
    isClaiming = false;
    if (!isGranted) return;
    Quests().ClaimQuestPoint(claimed->groupPointReward, 0);
    Quests().UpdateQuestOrder(0);
    claimed->OnProgressChange();
    PlaySound("Sounds/Claim");
    Tween::Shake(claimedGroup, {0, 8, 0}, 0.4f);
}

void Popup::OnClickGoQuest()
{
    if (!quest) return;
    if (!quest->deeplink.empty()) return DeepLinkManager::Instance()->HandleOnDeepLinkRequested(quest->deeplink);
    if (const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>()) home->GoToWork(quest->form->Type);
    CloseScreen();
}

void Popup::ShowGroupQuestCurrencyInfo()
{
    if (quest) GroupFactionQuestManager::ShowGroupQuestCurrencyInfo(currencyIcon, quest->groupPointReward);
}

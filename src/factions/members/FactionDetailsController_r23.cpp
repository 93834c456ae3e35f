#include "factions/members/FactionDetailsController_r23.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionDetailsLevelTabController.h"
#include "factions/headquarters/FactionHeadOfficeController.h"
#include "factions/headquarters/FactionLockboxDetailController.h"
#include "factions/home/FactionLifeRequests.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

enum { kMembersTab, kLockboxTab, kLevelsTab, kTabs };

DESCRIBE(FactionDetailsController_r23)
{
    TEMPLATE("Prefabs/frontEnd_allianceDetail");
    FIELDS(dynamicTabButtons, rootTabObjects, factionDetailsLevelTabController, detailLockboxController, InfoButtonBackground)
    BUTTONS(OnTabClicked)
}
DESCRIBE(FactionDetailsViewOnlyController_r23)
{
    TEMPLATE("Prefabs/frontEnd_allianceDetail_ViewOnly");
    FIELDS(actions)
}

Routine FactionDetailsController_r23::PushRoutine(Ptr<ScreenInfo> info)
{
    const int first = std::clamp(info->TryGet<int>(infoKey_OpenTab), 0, kTabs - 1);
    const PlayerLeagueManager& league = PlayerInfoScript::League();
    dynamicTabButtons->SetLockedTab(kLockboxTab, !league.IsFeatureUnlocked(FeatureGating::FactionLockbox),
        PlayerLeagueManager::WhenOpens(FeatureGating::FactionLockbox));
    dynamicTabButtons->SetActiveTabR49(kLockboxTab, bool(FactionHeadOfficeController::OwnLockbox())); // there has been none for long
    dynamicTabButtons->SetDefaultOnTab(first);
    if (dynamicTabButtons->GetOnTab() >= 0) dynamicTabButtons->OnClickTab(first, /*suppressEvent=*/true); // it was open before
    ShowTab(first, info->Get<Ptr<AllianceData>>(infoKey_Faction));
    return FactionScreen::PushRoutine(info);
}

void FactionDetailsController_r23::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessLockBoxDetail, [](FactionDetailsController_r23& self, LockBoxDetailState state) {
        if (state == LockBoxDetailState::Success && self.GetFaction()) self.detailLockboxController->Populate(self.GetFaction());
    });
}

void FactionDetailsController_r23::OnTabClicked(int tab)
{
    if (tab != currentTab && tab >= 0 && tab < kTabs) ShowTab(tab, GetFaction());
}

void FactionDetailsController_r23::ShowTab(int tab, const Ptr<AllianceData>& faction)
{
    currentTab = tab;
    for (int i = 0; i < rootTabObjects.Count(); ++i) Switch(rootTabObjects[size_t(i)], i == tab);
    Switch(InfoButtonBackground, tab == kMembersTab);
    if (tab == kLevelsTab) factionDetailsLevelTabController->Populate(faction);
    if (tab == kLockboxTab) detailLockboxController->Populate(faction);
}

// ---- A letter to all members

void FactionDetailsController_r23::OnClickMassMessage()
{
    using Popup = SimplePopupController;
    constexpr int kLongestBody = 420, kLongestSubject = 20;
    if (!bMenuActive) return;
    Popup::Instance()->ShowInput(ZQXLocalization::Get("!!FACTION_MASS_MESSAGING_TITLE"),
        Bind(this, &FactionDetailsController_r23::SendMassMessage), nullptr, Popup::PopupPriority::Normal,
        ZQXLocalization::Get("!!CHAT_SEND"), {}, Popup::InputFieldConfig{.characterLimit = kLongestBody},
        Popup::InputFieldConfig{.characterLimit = kLongestSubject}, ZQXLocalization::Get("!!FACTION_MASS_MESSAGE_ENTER_BODY"),
        ZQXLocalization::Get("!!FACTION_MASS_MESSAGE_ENTER_TITLE"));
}

void FactionDetailsController_r23::SendMassMessage()
{
    const ProfanityFilterDataManager& words = ProfanityFilterDataManager::Instance();
    const std::string body = words.ReplaceProfanity(SimplePopupController::Instance()->GetInputValue());
    const std::string subject = words.ReplaceProfanity(SimplePopupController::Instance()->GetSecondaryInputValue());
    if (Trim(body).empty()) return OnClickMassMessage();
    Multiplayer::ExecuteWithBlocking(Multiplayer::SyndicateSendMessage(subject, body));
}

// ---- Only to look at

void FactionDetailsViewOnlyController_r23::Populate(const Ptr<AllianceData>& faction)
{
    FactionDetailsController_r23::Populate(faction);
    for (const Ref<SceneObject>& action : actions) Switch(action, false);
}

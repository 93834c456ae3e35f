// FactionHomeController_r47: who the faction is, and what the player has earned there.
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPermissionData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

void FactionHomeController_r47::PopulateBaseFactionInfo()
{
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    factionName->SetText(Text::Literal(faction->Name));
    factionTier->SetText(Grouped(faction->Level));
    factionTalent->SetText(EngineUtils::FormatTruncateLargeNum(faction->Power));
    factionMemberCount->SetText(Grouped(faction->MemberCount) + "/" + Grouped(faction->MaxMemberCount));
    AllianceLogoDataManager::LoadLogoIconFromODL(faction->Symbol, factionLogo);
    const Ptr<FactionPermissionData> rights = AllianceManager::Instance()->GetPermissionData(PlayerInfoScript::Player().ID);
    editButton->SetActive(rights && (rights->EditFactionStatus || rights->EditFactionDetails));
    Switch(knockingBadge, rights && rights->MemberAccept && !faction->PendingJoinUserIds.empty());
    Switch(webGLButton, MiscParams::Instance().EnableWebPortalFactionProfiles);
    ShowHeadline(faction->Headline);
    if (const float delay = std::exchange(DelayUpdateFactionCreditVFX, 0.f); delay > 0) StartRoutine(ShowCreditAfter(delay));
    else UpdateFactionCreditUI();
}

void FactionHomeController_r47::OnClickWebGL()
{
    ShowWebPage(GameConstants::FactionProfileUrl(AllianceManager::Instance()->PlayerAlliance->Name));
}

Routine FactionHomeController_r47::ShowCreditAfter(float seconds)
{
    co_await Seconds(seconds);
    UpdateFactionCreditUI();
}

void FactionHomeController_r47::UpdateFactionCreditUI()
{
    static constexpr const char* kCounting = "FCIncTween";
    Tween::Stop(kCounting);
    const int credit = PlayerInfoScript::Resources().GetAdvancedCurrencyR47("R47_FactionCurrency");
    const int before = std::exchange(lastFactionCredit, credit);
    const auto show = [](FactionHomeController_r47& self, float amount) {
        static constexpr float kRoom = 1e6f; // more digits would run out of the door
        Write(self.factionCurrency,
            amount < kRoom ? ZQXLocalization::GetFormattedNumber(ToInt(amount)) : EngineUtils::FormatTruncateLargeNum(double(amount)));
    };
    const bool isMore = before >= 0 && before < credit;
    Switch(increaseCurrencyVFX, isMore);
    if (!isMore) return show(*this, float(credit));
    PlaySound("Sounds/Count");
    Tween::Number(float(before), float(credit), 1, Bind(this, show)).Named(kCounting).OnEnd(Bind(this, [](FactionHomeController_r47& self) {
        Switch(self.increaseCurrencyVFX, false);
        PlaySound("Sounds/Coins");
    }));
}

// ---- The headline. One that is too long runs round and round, followed by its copy.

static void MoveTo(const Ref<Text>& label, float x) { label->GetComponent<RectTransform>()->SetAnchoredPosition({x, 0}); }

void FactionHomeController_r47::ShowHeadline(const std::string& words)
{
    if (m_headline == words && !words.empty()) return;
    m_headline = words;
    m_runningHeadline.Stop();
    for (const Ref<Text>& label : {factionHeadline, factionHeadlineClone}) {
        Tween::Stop(Ref<Object>(label));
        label->SetText(Text::Literal(words));
        MoveTo(label, 0);
    }
    factionHeadlineClone->GetObject().SetActive(false);
    constexpr float kRoom = 720;
    const bool fits = factionHeadline->GetPreferredWidth() <= kRoom;
    factionHeadline->SetAlignment(fits ? TextAnchor::MiddleCenter : TextAnchor::MiddleLeft);
    if (!fits) m_runningHeadline = StartRoutine(ApplyInfinitiveLoopHeadline());
}

Routine FactionHomeController_r47::ApplyInfinitiveLoopHeadline()
{
    co_await Seconds(5); // to read how it begins
    const float width = factionHeadline->GetPreferredWidth();
    const bool isLong = width > 900;
    const float way = width + (isLong ? 526 : 126), seconds = isLong ? 30 : 20;
    factionHeadlineClone->GetObject().SetActive(true);
    for (;;) {
        MoveTo(factionHeadline, 0);
        MoveTo(factionHeadlineClone, way);
        Tween::AnchoredPosition(factionHeadline, {-way, 0}, seconds).With(Ease::Linear);
        co_await Tween::AnchoredPosition(factionHeadlineClone, {0, 0}, seconds).With(Ease::Linear);
    }
}

// ---- A new level is celebrated once, and not by who has just come from another faction.

void FactionHomeController_r47::CheckFactionTierUpAnim()
{
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    LKPlayerData& player = PlayerInfoScript::Player();
    const int level = std::exchange(player.LastFactionLevel, faction->Level);
    const std::string name = std::exchange(player.LastFactionName, faction->Name);
    if (level == faction->Level && name == faction->Name) return;
    PlayerInfoScript::Instance()->SaveWP();
    const bool hasGrown = faction->Level > level; // one that he has founded again by the same name begins anew
    const bool isNews = level > 0 && hasGrown && name == faction->Name && !TutorialController::IsTeaching() && !IsAnyTutorialActive();
    if (isNews) UIManager::Instance()->QueuePush("frontEnd_faction_level_up");
}

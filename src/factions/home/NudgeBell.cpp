#include "factions/home/NudgeBell.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/system/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/FactionEvents.h"
#include "factions/home/ContextualNudgeAnimSmb.h"
#include "factions/home/ContextualNudgePopupController_R47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/NudgeType.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NudgeBell) { FIELDS(kind) }

bool NudgeBell::IsResting() const { return m_member.restsUntil >= TFUtils::EpochTimeUint(); }

void NudgeBell::Show(const Member& member, bool canBeCalled)
{
    m_member = member;
    GetObject().SetActive(canBeCalled && !member.id.empty());
    GetComponent<CanvasGroup>()->SetAlpha(IsResting() ? 0.3f : 1);
}

void NudgeBell::Call(const Ptr<ScreenInfo>& question, Callback<const std::string&, uint32_t> rests)
{
    static constexpr const char *kWarning = "frontEnd_faction_nudge_warning_r47", *kQuestion = "frontEnd_contextual_nudge_r47";
    if (IsResting())
        return UIManager::Instance()->QueuePush(
            kWarning, New<ScreenInfo>(ScreenInfo{{"FactionNudgeWarningScreen", m_member.restsUntil}}), /*showOnTop=*/true);
    m_rests = std::move(rests);
    if (Preferences::Has(ContextualNudge::Of(kind).hiddenKey)) return Ring();
    question->Add("ContextualNudgeScreen", m_member.id);
    question->Add("ContextualNudgeReceiver", m_member.name);
    UIManager::Instance()->QueuePush(kQuestion, question, /*showOnTop=*/true);
}

// The faction's messages tell how long he may rest now.
void NudgeBell::Ring()
{
    ICMultiplayerEvent::ContextualNudgeCallback += Bind(this, &NudgeBell::OnNudged);
    GetComponent<Animator>()->SetTrigger(ContextualNudgeAnimSmb::RUN_ANIM);
    const ContextualNudge& words = ContextualNudge::Of(kind);
    const Ptr<TFServerOp> request = Multiplayer::SendFactionNudge(
        {m_member.id}, ZQXLocalization::Get(words.title), ZQXLocalization::Get(words.body), kind, Bind(this, &NudgeBell::StopListening));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost()); // a second tap would be refused
}

void NudgeBell::OnNudged(bool success, const Map<std::string, uint32_t>& ends)
{
    const Ref<ContextualNudgeAnimSmb> ringing = GetComponent<Animator>()->GetBehaviour<ContextualNudgeAnimSmb>();
    const Callback<> tell = Bind(this, [ringing, ends](NudgeBell& self) {
        ringing->OnStateExitCallback = nullptr;
        for (const auto& [userId, end] : ends) self.m_rests(userId, end);
    });
    if (success) ringing->OnStateExitCallback = tell;
    else tell();
}

void NudgeBell::StopListening(bool, const Value&)
{
    ICMultiplayerEvent::ContextualNudgeCallback -= Bind(this, &NudgeBell::OnNudged);
    GetComponent<Animator>()->SetTrigger(ContextualNudgeAnimSmb::STOP_ANIM);
}

void NudgeBell::OnDisabled() { ICMultiplayerEvent::ContextualNudgeCallback -= Bind(this, &NudgeBell::OnNudged); }

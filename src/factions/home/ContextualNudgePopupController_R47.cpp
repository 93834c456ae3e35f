#include "factions/home/ContextualNudgePopupController_R47.h"

#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/NudgeType.h"
#include "net/RequestBuilder.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/TemplateParts.h"

using Popup = ContextualNudgePopupController_R47;

DESCRIBE(ContextualNudgePopupController_R47)
{
    TEMPLATE("Prefabs/frontEnd_contextual_nudge_r47");
    FIELDS(receiverTxt, titleTxt, bodyTxt, hideMark)
    BUTTONS(OnToggleHide, OnClickSend)
}

const ContextualNudge& ContextualNudge::Of(NudgeType type)
{
    static constexpr ContextualNudge kFeud = {"!!R47_FEUD_CONTEXTUAL_TITLE", "!!R47_FEUD_CONTEXTUAL_BODY", "NotShowFFContextual"},
                                     kContest = {"!!R47_RBE_CONTEXTUAL_TITLE", "!!R47_RBE_CONTEXTUAL_BODY", "NotShowRBEContextual"};
    return type == NudgeType::ft_nudge_cd ? kFeud : kContest;
}

Routine Popup::PushRoutine(Ptr<ScreenInfo> info)
{
    m_receiver = info->TryGet<std::string>("ContextualNudgeScreen");
    _RBELeaderboardTile = info->TryGet<Ref<RBELeaderboardTileScript>>("RBEContextualNudgeTile");
    _FactionFeudMemberTile = info->TryGet<Ref<FactionFeudMemberTileScript>>("FFContextualNudgeTile");
    _NudgeType = info->KeyExists("FFContextualNudgeTile") ? NudgeType::ft_nudge_cd : NudgeType::rbe_nudge_cd;
    messageTitle = ZQXLocalization::Get(ContextualNudge::Of(_NudgeType).title);
    messageBody = ZQXLocalization::Get(ContextualNudge::Of(_NudgeType).body);
    Write(titleTxt, messageTitle);
    Write(bodyTxt, messageBody);
    Write(receiverTxt,
        ZQXLocalization::Fill("!!R47_CONTEXTUAL_POPUP_SEND", Text::Literal(info->TryGet<std::string>("ContextualNudgeReceiver"))));
    m_isSending = isHide = false;
    Switch(hideMark, isHide);
    co_await UIScreen::PushRoutine(info);
}

void Popup::OnToggleHide()
{
    isHide = !isHide;
    Switch(hideMark, isHide);
}
void Popup::KeepChoice() const
{
    const char* key = ContextualNudge::Of(_NudgeType).hiddenKey;
    if (isHide) Preferences::SetInt(key, 1);
    else Preferences::Delete(key);
    Preferences::Save();
}

void Popup::OnEnabled() { Follow(this, ICMultiplayerEvent::ContextualNudgeCallback, &Popup::OnNudged); }

void Popup::OnClickSend()
{
    if (m_receiver.empty() || std::exchange(m_isSending, true)) return;
    KeepChoice();
    const Ptr<TFServerOp> request =
        Multiplayer::SendFactionNudge({m_receiver}, messageTitle, messageBody, _NudgeType, Bind(this, [](Popup& self, bool, const Value&) {
            self.StartRoutine(CloseWhenOnTop(&self)); // a warning may lie above it
        }));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// The ranking shows who rests now.
void Popup::OnNudged(bool, const Map<std::string, uint32_t>& ends)
{
    for (const auto& [id, end] : ends) {
        if (_RBELeaderboardTile) _RBELeaderboardTile->SetDataAfterSend(id, end);
        if (_FactionFeudMemberTile) _FactionFeudMemberTile->SetDataAfterSend(id, end, true);
    }
}

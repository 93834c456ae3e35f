#pragma once
#include "engine/core/Map.h"
#include "ui/stack/UIScreen.h"

class FactionFeudMemberTileScript;
class RBELeaderboardTileScript;
class Text;
enum class NudgeType : int;

// What is said to a member who is called, by the kind of ranking.
struct ContextualNudge {
    const char *title, *body;
    const char* hiddenKey; // of the preference to call without a question
    static const ContextualNudge& Of(NudgeType type);
};

// Calls a member of the faction into a contest or a feud. Parameters: his id "ContextualNudgeScreen", his name
// "ContextualNudgeReceiver", and the row of the ranking, "RBEContextualNudgeTile" or "FFContextualNudgeTile".
class ContextualNudgePopupController_R47 : public UIScreen {
    COMPONENT(ContextualNudgePopupController_R47, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnToggleHide();
    void OnClickSend();

    void OnEnabled() override;

private:
    void KeepChoice() const;
    void OnNudged(bool, const Map<std::string, uint32_t>& ends);

    Ref<Text> receiverTxt, titleTxt, bodyTxt;
    Ref<SceneObject> hideMark;
    std::string m_receiver, messageTitle, messageBody; // id and texts
    NudgeType _NudgeType{};
    Ref<RBELeaderboardTileScript> _RBELeaderboardTile;
    Ref<FactionFeudMemberTileScript> _FactionFeudMemberTile;
    bool isHide = false; // from now on without this question
    bool m_isSending = false;
};

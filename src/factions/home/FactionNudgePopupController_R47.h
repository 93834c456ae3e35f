#pragma once
#include "ui/stack/UIScreen.h"

class AllianceData;
class AllianceUserData;
class FactionMemberTileData;
class FactionRosterController;
class InputField;
class Text;

// Writes to a member of the faction who has been quiet, to some that the player chooses, or to all. Parameters: "FactionNudgeScreen"
// (FactionMemberTileData) for one; "FactionData" (AllianceData) and "FactionMember" (FactionRosterController) to choose some.
class FactionNudgePopupController_R47 : public UIScreen {
    COMPONENT(FactionNudgePopupController_R47, UIScreen)
public:
    static constexpr int BODY_CHAR_LIMIT = 2000, TITLE_CHAR_LIMIT = 70;
    static bool IsResting(uint32_t countdown); // until then he gets no other nudge
    // To that member, or how long he still rests. `sent` hears how it went, unless the player thinks better of it.
    static void Open(const Ptr<AllianceUserData>& member, Callback<bool> sent = nullptr, Ptr<FactionMemberTileData> row = nullptr);
    static void Warn(uint32_t countdown);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnTapSendMessages();
    void OnTapSelectMembers();
    void OnTabAll() { ShowMode(false); }
    void OnTabSome() { ShowMode(true); }

    bool shouldClose = false; // once it is on top again: all has been sent

private:
    void ShowMode(bool choosesMembers);
    void CountLetters();
    void OnSent(bool isSent);

    Ref<Text> popupTitleTxt, totalBodyCharTxt, totalTitleCharTxt;
    Ref<InputField> bodyInput, titleInput;
    Ref<SceneObject> sendBtn, selectBtn, tabRoot;
    Ptr<FactionMemberTileData> tileData;
    Callback<bool> OnSendNudgeComplete;
    Ptr<AllianceData> allianceData;
    Ref<FactionRosterController> rosterController;
    bool m_isSending = false;
};

// Where the player chooses whom to nudge. Parameters: "NudgeTitle", "NudgeBody", "NudgeController", "FactionData".
class FactionNudgeSelectMembers_R47 : public UIScreen {
    COMPONENT(FactionNudgeSelectMembers_R47, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnClickSend();

private:
    void Populate();
    void OnSelected(const std::string& memberId);
    void OnSent(bool isSent, const Value& reply);

    Ref<FactionRosterController> rosterController;
    Ref<Text> sendTxt;
    Ref<SceneObject> unavailable;
    std::string title, body;
    List<std::string> userIDs;
    Ref<FactionNudgePopupController_R47> nudgePopupController;
    Ptr<AllianceData> allianceData;
    bool m_isSending = false;
};

#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"

class Button;
class ChatWriter;
class FactionChatListController;
class HealRequestPlaces;
class InputField;
class Text;
class UITabManager;
class UITweenController;

// Where a faction's members talk: the chat with its calls for help, the log, and the team of an invasion.
//
//     FactionChatPopupController::Open();
class FactionChatPopupController : public UIScreen {
    COMPONENT(FactionChatPopupController, UIScreen)
public:
    ENUM_IN_CLASS(FactionChatTab, Chat = 0, Log, Invasion)

    static constexpr const char* templateName = "frontEnd_faction_chat_popup";
    static void Open(); // once the player's own calls for help are known

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnDestroyed() override;

    void SwitchTabUI(); // shows `currentChatTab`
    void OnChangeTabClick(int tab);
    void OnClickSend();
    void OnclickHealAll();
    void OnclickHelpAllInfo();
    void OnShowHelpInfoClick();     // who has helped the player
    void OnClickViewInvasionTeam(); // who is in it, once the last invasion's rewards are claimed
    void UpdateWrestlerHelp();      // the superstars for whom the player may ask help
    void BacktoReward() { CloseScreen(); }
    void onClickGoToFeud(const std::string& routing); // "teamsetup"; empty for its first page
    void OnTeamsReformed();
    void OnClickStore(); // there is none yet

    FactionChatTab currentChatTab = FactionChatTab::Chat;

private:
    void SendChat(const std::string& text);
    void MarkAsRead() const;
    void UpdateHelpAllBar();
    void TeachHelp() const;

    Ref<UITabManager> tabManager;
    Ref<SceneObject> feudButton, tabChatParent, tabChatUIParent, tabLogParent, tabInvasionParent, notJoinInvasionParent;
    Ref<FactionChatListController> chat;
    Ref<HealRequestPlaces> healPlaces;
    Ref<InputField> chatInput;
    Ref<Text> tokenCountText, totalRequestText;
    Ref<Button> helpAllButton;
    Ref<UITweenController> helpAllBtnHitEffect;
    Ptr<ChatWriter> m_writer;
};

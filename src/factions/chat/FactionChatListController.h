#pragma once
#include "engine/core/Event.h"
#include "factions/chat/FactionMessageListController.h"
#include "social/AllianceHelpChat.h"

// The lines of the faction's chat, with those who need help or want to join.
class FactionChatListController : public FactionMessageListController {
    COMPONENT(FactionChatListController, FactionMessageListController)
public:
    List<Ptr<AllianceHelpChat>> GetOpenCalls() const; // that the player can answer
    Event<> onRefreshed;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

protected:
    ChatChannelType GetChannelType() const override;
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;

private:
    void OnHelpUpdated(const Ptr<AllianceHelpChat>& call);

    float m_waited = 0; // s since calls were looked through
};

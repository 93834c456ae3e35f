#pragma once
#include "engine/core/Callback.h"
#include "social/ChannelListController.h"
#include "social/ChatEntryInfo.h"

class FactionMessageTileControllerBase;

// A chat or log of the faction as a list. Lines that are settled leave it before everybody's eyes.
class FactionMessageListController : public ChannelListController {
    COMPONENT(FactionMessageListController, ChannelListController)
public:
    // The line of that kind and sender; false when there is none.
    bool RemoveFactionMessageTile(ChatEntryInfo::EType type, const std::string& playerId);

protected:
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;
    bool RemoveLine(const Function<bool, const ChatEntryInfo&>& matches);
    Ref<FactionMessageTileControllerBase> FindTile(const Function<bool, const ChatEntryInfo&>& matches) const; // one in view

private:
    Routine RemoveWithTile(Ref<FactionMessageTileControllerBase> tile, Ptr<ChatEntryInfo> entry);
};

// What happens in the faction.
class FactionActivityLogController : public FactionMessageListController {
    COMPONENT(FactionActivityLogController, FactionMessageListController)
protected:
    ChatChannelType GetChannelType() const override;
};

// Who comes and goes. Those who ask to come in stand at the bottom until somebody has decided.
class FactionRecruitmentLogController_R47 : public FactionMessageListController {
    COMPONENT(FactionRecruitmentLogController_R47, FactionMessageListController)
public:
    void OnCreated() override;

protected:
    ChatChannelType GetChannelType() const override;
    Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) override;
};

// Who has helped the player's superstars.
class FactionHelpLogController : public FactionMessageListController {
    COMPONENT(FactionHelpLogController, FactionMessageListController)
protected:
    ChatChannelType GetChannelType() const override;
};

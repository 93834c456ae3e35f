#pragma once
#include "factions/chat/FactionMessageTile.h"

class Button;
class Image;
class Sprite;
class Text;

// A line of a log: a picture, and what has happened. Its classes say which picture, and the colour of the line.
class FactionLogTile : public FactionMessageTileControllerBase {
    COMPONENT(FactionLogTile, FactionMessageTileControllerBase)
protected:
    void PopulateImpl() override;
    void UpdateImpl() override;
    virtual void ShowEntry(const ChatEntryInfo& entry) = 0;

    Ref<Text> tmpMessage, timeStamp;
    Ref<Image> avatar, bubble;
    Ptr<Sprite> recruitWhiteBG, recruitRedBG, recruitYellowBG; // what has happened; somebody has gone; somebody asks
};

// What members have achieved, and the faction itself.
class ActivityLogEntryTileController_R47 : public FactionLogTile {
    COMPONENT(ActivityLogEntryTileController_R47, FactionLogTile)
protected:
    void ShowEntry(const ChatEntryInfo& entry) override;

private:
    Ptr<Sprite> playerLogBG, logEvolvedIcon, logDemotedIcon, logPromotedIcon;
    int m_portraitLoad = 0;
};

// Who has come and gone, and who would like to come: whoever may, lets him in here.
class RecruitmentLogEntryTileController_R47 : public FactionLogTile {
    COMPONENT(RecruitmentLogEntryTileController_R47, FactionLogTile)
public:
    void OnTapBubble();
    void OnClickAccept();
    void OnClickReject();

protected:
    void ShowEntry(const ChatEntryInfo& entry) override;

private:
    Ref<SceneObject> buttonGroup, pinIcon;
    Ref<Button> acceptBtn, rejectBtn;
    Ptr<Sprite> recruitLeftIcon, recruitJoinedIcon, recruitRequestedIcon, recruitAcceptedIcon, recruitRejectedIcon;
};

// Whom the faction has helped: a superstar of the player's.
class ActivityLogEntryTileController : public FactionLogTile {
    COMPONENT(ActivityLogEntryTileController, FactionLogTile)
protected:
    void ShowEntry(const ChatEntryInfo& entry) override;
};

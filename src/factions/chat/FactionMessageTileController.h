#pragma once
#include "engine/core/Math.h"
#include "factions/chat/FactionMessageTile.h"

#include <optional>

class Button;
class Graphic;
class Image;
class ProgressBar;
class Text;

// A line of a faction's chat: what a member says, that he needs help or that somebody asks to join, or what the system tells.
class FactionMessageTileController : public FactionMessageTileControllerBase {
    COMPONENT(FactionMessageTileController, FactionMessageTileControllerBase)
public:
    void OnTapBubble(); // what may be done about its sender
    void OnClickHelp();
    void OnClickInfo();       // what is asked of the player
    void OnclickToolTipQoL(); // why first aid costs less
    void OnClickWrestler();   // the player's own superstar who waits for help
    void OnClickAccept();
    void OnClickReject();

protected:
    void PopulateImpl() override;
    void UpdateImpl() override;

private:
    void PopulateChat();
    void PopulateHelp();
    void PopulateMessage();

    Ref<SceneObject> chatObject, chatButtonsObject, systemMessageObject, helpObject; // one is shown, the buttons below the first
    Ref<Text> userName, message, timeStamp;
    Ref<Image> portrait;
    Ref<Button> YesButton, NoButton;
    Ref<Text> systemMessage;
    std::optional<Color> m_plainColor; // of that, as the template has it
    Ref<Text> helpUserName, helpTimeStamp, helpButtonText, factionTokenCount;
    Ref<Image> helpPortrait, helpButtonImage;
    Ref<SceneObject> objInfoButton, objQoLIcon;
    Ref<ProgressBar> helpProgressBar;
};

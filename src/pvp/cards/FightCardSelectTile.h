#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class FightCard;
class FightCardLook;
class Image;
class Text;
class UITweenController;

// A fight card on the Fight tab.
class FightCardSelectTile : public Component {
    COMPONENT(FightCardSelectTile, Component)
public:
    void Populate(const Ptr<FightCard>& card);
    void OnClick();
    void UpdateFightCardTicketUI(bool = true); // "2/1"

    void OnEnabled() override;

    Callback<const Ref<FightCardSelectTile>&> endCallback; // its time is over
    Ptr<FightCard> currentFightCard;

private:
    void ShowTime();
    void ComeBack(); // after the end of a card

    Ref<FightCardLook> look;
    Ref<Text> eventTitleText, progressText, timerText, TicketText;
    Ref<Image> TicketImage;
    Ref<UITweenController> endTween;
    bool mIsEnded = false;
};

#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "superstars/Forward.h"

class Image;
class MoveTileScript;
class Text;
class UITweenController;

// Asks whether a move of the player's current superstar shall rise, and shows what it will be then.
class MoveCardPopupController : public Singleton<MoveCardPopupController> {
    COMPONENT(MoveCardPopupController, Singleton<MoveCardPopupController>)
public:
    ENUM_IN_CLASS(PopupPriority, None = 0, Normal, QuitButton, ServerError)

    // Ignored while a question of the same or a higher priority waits for its answer.
    void ShowPrompt(const AbilityItem& move, Callback<> yes, Callback<> no, PopupPriority priority = PopupPriority::Normal);
    void ShowPrompt(const AbilityItem& move, Callback<> yes, Callback<> no, PopupPriority priority, const std::string& yesLabel,
        const std::string& noLabel);
    void OnClickYes() { Answer(mYesCallback); }
    void OnClickNo() { Answer(mNoCallback); }

    Ref<UITweenController> ShowTween, HideTween;
    Ref<Text> MoveName, MoveDescription, MoveLevel, MoveCost, YesButtonLabel, NoButtonLabel;
    Ref<Image> MoveColor;
    Ref<SceneObject> MoveTileTemplate, TargetCardParent, YesButton, NoButton;

private:
    void Answer(Callback<>& callback);

    Ref<MoveTileScript> m_card;
    Callback<> mYesCallback, mNoCallback;
    PopupPriority mCurrentPriority = PopupPriority::None;
};

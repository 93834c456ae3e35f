#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Image;
class QuestData;
class Text;

// Asks whoever has begun the same quest again and again to find some pictures: programs cannot. "captcha_popup".
class CaptchaPopupController : public UIScreen {
    COMPONENT(CaptchaPopupController, UIScreen)
public:
    static bool ShouldVerifyCaptcha(const Ptr<QuestData>& quest);
    static void CountBattle(const Ptr<QuestData>& quest); // that begins
    static void Ask(Callback<> solved);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickPicture(int place);

    // Parts of the template
    List<Ref<Image>> pictures;
    List<Ref<SceneObject>> marks; // on those that were found
    Ref<Text> question;

private:
    void Shuffle();

    Callback<> m_solved;
    List<bool> m_isWanted;
    Ptr<QuestData> m_quest;
};

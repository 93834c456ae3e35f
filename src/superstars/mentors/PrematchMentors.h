#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class MentorSlotPrematchScreen_R49;
class UIScreen;

// The mentors of a line-up, on the screen before its match. The whole row goes when nobody has one, nor could have one.
class PrematchMentors : public Component {
    COMPONENT(PrematchMentors, Component)
public:
    // Asks first when somebody fights without the mentor who would help; `next` starts the match.
    void AskIfMissing(Callback<> next);

    // Introduces the player to mentors, once, when the screen with this team is on top.
    static void TellNews(const Ref<UIScreen>& screen, const List<Ptr<WrestlerItem>>& team);

    void OnEnabled() override { m_nextLook = 0; }
    void OnFrame() override;

    List<Ref<MentorSlotPrematchScreen_R49>> slots; // one for each superstar
    Ref<SceneObject> row;

private:
    void ShowMentors();

    double m_nextLook = 0;
};

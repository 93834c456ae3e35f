#include "tutorial/guide/NewbieModularTutorialDiaglog_r33.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/rows/SSGroupData.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(NewbieModularTutorialDiaglog_r33)
{
    FIELDS(header, description, continueText, showTween, hideTween)
    OPTIONAL_FIELDS(figure)
}

// Tables name the gestures as the animator of the models does.
static std::string MoveFor(const std::string& gesture)
{
    static constexpr std::pair<std::string_view, const char*> kMoves[] = {{"Actor_BasicFingerPoint", "TalkPoint"},
        {"Actor_ClapFistPump", "TalkClap"}, {"Actor_ClapPoint", "TalkClap"}, {"Actor_DoubleFistPump", "TalkPump"},
        {"Actor_DoublePoint", "TalkBoth"}, {"Actor_Embarrassed", "TalkShy"}, {"Actor_Fisticuffs", "TalkFists"},
        {"Actor_FistSmack1", "TalkSmack"}, {"Actor_FistSmack2", "TalkSmack"}, {"Actor_LaughShrug", "TalkLaugh"},
        {"Actor_Point3x_Self", "TalkSelf"}, {"Actor_Point3x_Left", "TalkBack"}, {"Actor_Point3x_Up", "TalkUp"},
        {"Actor_Point3x_Up1", "TalkUp"}, {"Actor_Point3x_Up4", "TalkUp"}, {"Actor_ShrugAndPoint", "TalkLaugh"}};
    for (const auto& [name, move] : kMoves)
        if (name == gesture) return move;
    return gesture.empty() || gesture.starts_with("Actor_") ? "Talk" : gesture;
}

void NewbieModularTutorialDiaglog_r33::Say(const Line& line, Callback<> shown)
{
    const Ptr<SSGroupData> speaker = line.group.empty() ? nullptr : SSGroupDataManager::Instance().GetData(line.group);
    if (figure) {
        figure->SetLook(speaker ? FighterLook::Of(*speaker) : FighterLook::Referee());
        figure->Play(MoveFor(line.gesture));
        figure->GetTransform().SetLocalRotation(Quaternion::FromEuler({0, line.angle, 0}));
    }
    const std::string name = ZQXLocalization::Get(speaker ? speaker->Name() : "!!R33_GUIDE_NAME");
    Write(header, line.header.empty() ? name : line.header);
    Write(description, line.text);
    Switch(continueText, line.waitsForTap);
    GetObject().SetActive(true);
    if (std::exchange(m_isSpeaking, true)) return shown();
    PlayTween(showTween, std::move(shown));
}

void NewbieModularTutorialDiaglog_r33::Hide()
{
    if (!std::exchange(m_isSpeaking, false)) return;
    if (!GetObject().IsActive()) return Switch(&GetObject(), false);
    PlayTween(hideTween, Bind(this, [](NewbieModularTutorialDiaglog_r33& self) {
        if (!self.m_isSpeaking) self.GetObject().SetActive(false);
    }));
}

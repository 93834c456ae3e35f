#include "tutorial/guide/GuideScreen.h"

#include "engine/input/PointerEvent.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "superstars/figures/FigurePicture.h"
#include "ui/TemplateParts.h"

DESCRIBE(GuideScreen)
{
    FIELDS(speeches, place, hand, tapText, shade, dim, tapAnywhere, arrowPrefab)
    BUTTONS(OnTap)
}

Vector2 MiddleOnScreen(const SceneObject& target)
{
    const Ref<Button> button = target.GetComponent<Button>();
    const SceneObject& seen = button && button->targetGraphic ? button->targetGraphic->GetObject() : target;
    return ToScreenPoint(seen, seen.HasRectTransform() ? Vector3(seen.GetRectTransform().GetRect().Center()) : Vector3());
}

// ---- Speech

void GuideScreen::Say(Speaker speaker, float height, const NewbieModularTutorialDiaglog_r33::Line& line, Callback<> shown)
{
    const size_t kind = size_t(speaker);
    m_made.resize(speeches.size());
    if (!m_made[kind]) {
        m_made[kind] = Instantiate(speeches[kind], *place);
        m_made[kind]->GetObject().SetName("Speech");
    }
    if (m_speaking && m_speaking != m_made[kind]) m_speaking->Hide();
    m_speaking = m_made[kind];
    MoveSpeech({0, height});
    m_speaking->Say(line, std::move(shown));
}

void GuideScreen::MoveSpeech(Vector2 to)
{
    if (m_speaking) m_speaking->GetObject().GetRectTransform().SetAnchoredPosition(to);
}

void GuideScreen::ShowFigures(bool shows)
{
    for (const Ref<NewbieModularTutorialDiaglog_r33>& speech : m_made)
        if (speech) Switch(speech->figure, shows);
}

void GuideScreen::Hush()
{
    if (m_speaking) m_speaking->Hide();
    m_speaking = nullptr;
}

// ---- What is to be pressed

void GuideScreen::PointAt(const GuidedTarget& target, HandFrom from, bool showsText)
{
    m_target = target;
    m_from = from;
    Switch(hand, false);
    Switch(tapText, showsText);
    Darken(target);
}

void GuideScreen::PointWithArrow(const GuidedTarget& target, float angle)
{
    StopPointing();
    m_pointer = {target, angle, {}, nullptr};
    Darken(target);
}

void GuideScreen::StopPointing()
{
    PointAt({});
    DestroySoon(m_pointer.picture);
    m_pointer = {};
}

void GuideScreen::Darken(const GuidedTarget& except)
{
    m_bright = except;
    Switch(shade, false);
}

void GuideScreen::DarkenAll(bool darkens) { Switch(dim, darkens); }

void GuideScreen::TakeEveryTap(bool takes) { Switch(tapAnywhere, takes); }
bool GuideScreen::TakesEveryTap() const { return tapAnywhere && tapAnywhere->IsActive(); }

// The hand comes from where there is room, and its text stands on the side that has room.
void GuideScreen::Place(const SceneObject& target)
{
    constexpr float kLength = 230, kTextRoom = 130;
    const Vector2 middle = ToLocalPoint(GetObject(), MiddleOnScreen(target));
    const Rect screen = GetObject().GetRectTransform().GetRect();
    const bool fitsBelow = middle.y - screen.y >= kLength, fitsAbove = screen.Top() - middle.y >= kLength;
    const bool isFromAbove = !fitsBelow || (m_from == HandFrom::Above && fitsAbove);
    const Quaternion turn = Quaternion::FromEuler({0, 0, isFromAbove ? 180.0f : 0.0f});
    hand->GetRectTransform().SetLocalPosition(Vector3(middle) + pointerOffset);
    hand->GetTransform().SetLocalRotation(turn);
    if (!tapText) return;
    const bool hasRoom = isFromAbove ? middle.x - screen.x > kTextRoom : screen.Right() - middle.x > kTextRoom;
    const Vector3 at = tapText->GetTransform().GetLocalPosition();
    tapText->GetTransform().SetLocalPosition({hasRoom ? std::abs(at.x) : -std::abs(at.x), at.y, at.z});
    tapText->GetTransform().SetLocalRotation(turn);
}

void GuideScreen::LeaveBright(const SceneObject& target)
{
    constexpr float kHole = 17.0f / 512; // its share of the shade
    if (!target.HasRectTransform()) return Switch(shade, false);
    const Rect rect = target.GetRectTransform().GetRect();
    const Vector2 corner = ToLocalPoint(GetObject(), ToScreenPoint(target, {rect.x, rect.y, 0}));
    const Vector2 opposite = ToLocalPoint(GetObject(), ToScreenPoint(target, {rect.Right(), rect.Top(), 0}));
    shade->GetRectTransform().SetLocalPosition((corner + opposite) * 0.5f);
    shade->GetRectTransform().SetSize((opposite - corner) * (1 / kHole));
    Switch(shade, true);
}

// ---- Arrows

void GuideScreen::ShowArrow(const GuidedTarget& target, float angle, Vector3 offset) { m_arrows.Add({target, angle, offset, nullptr}); }

void GuideScreen::HideArrows()
{
    for (const Arrow& arrow : m_arrows) DestroySoon(arrow.picture);
    m_arrows.clear();
}

void GuideScreen::PlaceArrow(Arrow& arrow)
{
    const Ref<SceneObject> target = arrow.target.Find();
    if (target && !arrow.picture) {
        arrow.picture = Instantiate(arrowPrefab, GetObject());
        if (const Ref<SceneObject> root = FindBelow(*arrow.picture, "ArrowRoot"))
            root->GetTransform().SetLocalRotation(Quaternion::FromEuler({0, 0, arrow.angle}));
    }
    Switch(arrow.picture, bool(target));
    if (target) arrow.picture->GetTransform().SetLocalPosition(Vector3(ToLocalPoint(GetObject(), MiddleOnScreen(*target))) + arrow.offset);
}

void GuideScreen::OnFrame()
{
    if (m_target) {
        const Ref<SceneObject> target = m_target.Find();
        Switch(hand, bool(target));
        if (target) Place(*target);
    }
    if (m_bright) {
        const Ref<SceneObject> target = m_bright.Find();
        if (target) LeaveBright(*target);
        else Switch(shade, false);
    }
    for (Arrow& arrow : m_arrows) PlaceArrow(arrow);
    m_pointer.offset = pointerOffset;
    if (m_pointer.target) PlaceArrow(m_pointer);
}

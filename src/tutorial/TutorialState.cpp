#include "tutorial/TutorialState.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/DataManager.h"
#include "engine/core/Text.h"

#include <climits>

// By its name in any letter case, or by its number.
template <class E>
static E MemberOf(const std::string& text)
{
    for (EnumText rule : {EnumText::AnyCase, EnumText::OrDigits})
        if (const std::optional<E> member = Parse<E>(text, rule)) return *member;
    throw FormatError("there is no " + std::string(EnumInfoOf(E()).TypeName()) + " \"" + text + "\"");
}

// "Gacha: G1,G2" is the name "Gacha" with the ids "G1" and "G2".
static std::pair<std::string, List<std::string>> SplitNameAndIds(std::string_view text)
{
    List<std::string> ids = Split(ReplaceAll(text, ":", ","), ',');
    for (std::string& id : ids) id = std::string(Trim(id));
    std::string name = ids[0];
    ids.RemoveAt(0);
    return {std::move(name), std::move(ids)};
}

COLUMNS(TutorialState)
{
    COLUMN("State", ID)
    COLUMN("Block", Block)
    COLUMN("QuestID", QuestID)
    COLUMN("Trigger", Trigger)
    COLUMN("EndState", EndState)
    COLUMN("FTUE_EndState", FTUE_EndState)
    COLUMN("TutorialType", TutorialType)
    COLUMN("Text", m_text)
    COLUMN("TextHeader", m_textHeader)
    COLUMN("HideArrow", m_hideArrow)
    COLUMN("ManualClose", m_manualClose)
    COLUMN("ManualAdvance", ManualAdvance)
    COLUMN("StartDelay", StartDelay)
    COLUMN("PanelReverse", PanelReverse)
    COLUMN("BigPanel", BigPanel)
    COLUMN("TextOnly_Panel_R33", TextOnly_Panel_R33)
    COLUMN("ActorPrefab", ActorPrefab)
    COLUMN("ActorGroupID", ActorGroupID)
    COLUMN("AnimTrigger", AnimTrigger)
    COLUMN("ActorAngle", ActorAngle)

    PrerequisiteBlocks = SplitAndTrim(record.Text("PrerequisiteBlocks"), ',');
    ShouldStartFunctionCalls = SplitAndTrim(record.Text("ShouldStartFunctionCall"), ';');
    ShouldSkipFunctionCalls = SplitAndTrim(record.Text("ShouldSkipFunctionCall"), ';');
    ShouldAdvanceFunctionCall = SplitAndTrim(record.Text("ShouldAdvanceFunctionCall"), ';');
    EntryFunctionCalls = SplitAndTrim(record.Text("EntryFunctionCall"), ';');
    DisplayFunctionCalls = SplitAndTrim(record.Text("DisplayFunctionCall"), ';');
    ExitFunctionCalls = SplitAndTrim(record.Text("ExitFunctionCall"), ';');

    if (const std::string text = record.Text("ContinueThrough"); !text.empty()) ContinueThrough = MemberOf<ContinueThroughType>(text);
    ReadTarget(record.Text("Target"));
    ReadPopupPosition(record);
    for (const std::string& action : SplitAndTrim(record.Text("ForceAction"), ';')) {
        const auto [name, targets] = SplitNameAndIds(action);
        ForceActions.Add({MemberOf<ForceActionEnum>(name), targets});
    }
}

void TutorialState::ReadTarget(std::string_view text)
{
    if (text.empty()) return;
    const auto [name, ids] = SplitNameAndIds(text);
    Target = MemberOf<TargetEnum>(name);
    if (Target == TargetEnum::Special) SpecialTarget = MemberOf<SpecialTargetEnum>(ids.empty() ? "" : ids[0]);
    else TargetIds = ids;
}

void TutorialState::ReadPopupPosition(const Record& record)
{
    constexpr int kNotGiven = INT_MIN;
    int x = 0, y = 0;
    COLUMN("PopupX", x, kNotGiven)
    COLUMN("PopupY", y, kNotGiven)
    PositionSet = x != kNotGiven || y != kNotGiven;
    PopupPos = {x == kNotGiven ? 0 : float(x), y == kNotGiven ? 0 : float(y), 0};
}

std::string TutorialState::Text() const { return ZQXLocalization::Get(m_text); }
std::string TutorialState::TextHeader() const { return ZQXLocalization::Get(m_textHeader); }

std::optional<std::string> TutorialState::TargetId(int index) const
{
    if (index < 0 || index >= TargetIds.Count()) return std::nullopt;
    return TargetIds[size_t(index)];
}

bool TutorialState::UseFullScreenCollider() const
{
    using enum TargetEnum;
    return Target == Floating || Target == PointObject || Target == PlayerWrestler || Target == OpponentWrestler;
}

void TutorialState::ClearOutDestroyedTutorialObjects()
{
    const auto isDestroyed = [](const auto& object) { return !object; };
    ObjectList.RemoveIf(isDestroyed);
    DragTargetList.RemoveIf(isDestroyed);
}

#include "store/screen/SmallRow.h"

#include "engine/scene/Transform.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"

void ShrinkRow(SceneObject& row, const Ref<SceneObject>& body, float scale)
{
    const float before = body->GetTransform().GetLocalScale().x, change = scale / (before > 0 ? before : 1);
    body->GetTransform().SetLocalScale({scale, scale, 1});
    const float low = 0.5f - 0.5f / scale, high = 0.5f + 0.5f / scale; // it has the room of its full size, and fills the row
    body->GetRectTransform().SetAnchors({low, low}, {high, high});
    const Ref<LayoutElement> layout = row.GetComponent<LayoutElement>();
    if (!layout) return;
    const auto resized = [change](float size) { return size > 0 ? size * change : size; };
    layout->SetMinWidth(resized(layout->GetMinWidth()));
    layout->SetMinHeight(resized(layout->GetMinHeight()));
    layout->SetPreferredWidth(resized(layout->GetPreferredWidth()));
    layout->SetPreferredHeight(resized(layout->GetPreferredHeight()));
}

#include "ui/IrregularScaleAnchorHelper.h"

#include "core/OptionalFields.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(IrregularScaleAnchorHelper)
{
    FIELDS(initialLeft, initialTop, initialRight, initialBottom, scaleDifX, scaleDifY, initalParentSize)
    OPTIONAL_FIELDS(myRect, parentRect)
}

// A template that recorded nothing is taken as it stands.
void IrregularScaleAnchorHelper::OnFirstFrame()
{
    if (initalParentSize.x == 0 || initalParentSize.y == 0 || !myRect || !parentRect) SetInitalValues();
}

void IrregularScaleAnchorHelper::SetInitalValues()
{
    myRect = GetComponent<RectTransform>();
    Ref<SceneObject> parent = GetObject().GetParent();
    parentRect = parent ? parent->GetComponent<RectTransform>() : nullptr;
    if (!myRect || !parentRect) return;
    initalParentSize = parentRect->GetSize();
    scaleDifX = myRect->GetLocalScale().x;
    scaleDifY = myRect->GetLocalScale().y;
    initialLeft = myRect->GetOffsetMin().x;
    initialTop = myRect->GetOffsetMin().y;
    initialRight = myRect->GetOffsetMax().x;
    initialBottom = myRect->GetOffsetMax().y;
}

void IrregularScaleAnchorHelper::OnFrame()
{
    if (!myRect || !parentRect || initalParentSize.x == 0 || initalParentSize.y == 0) return;
    Vector2 size = parentRect->GetSize(), part{size.x / initalParentSize.x, size.y / initalParentSize.y};
    myRect->SetOffsets(part * Vector2{initialLeft, initialTop}, part * Vector2{initialRight, initialBottom});
}

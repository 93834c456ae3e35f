#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class MailData;
class ZQXText;

// The tile of a mail: a mark while it is unread, and a check when it is chosen.
class MailBaseTileScript_R54 : public Component {
    COMPONENT(MailBaseTileScript_R54, Component)
public:
    virtual void OnClicked() {}
    void SetCheckMark(bool shown);
    void OnDelete() {}
    void OnCheckbox() {}

    Ref<SceneObject> UnreadStackObject, CheckMark;
};

// With its words.
class MailBaseTileScript : public MailBaseTileScript_R54 {
    COMPONENT(MailBaseTileScript, MailBaseTileScript_R54)
public:
    virtual void Populate(const Ptr<::MailData>& mail); // words, picture and mark
    const Ptr<::MailData>& MailData() const { return mMailData; }
    void UpdateStack();

    Ref<ZQXText> SenderName, TitleText, DescText;
    Ref<Image> picture;
    Color titleWhenNew{1, 1, 1, 1}, titleWhenRead{1, 1, 1, 1};
    Ptr<::MailData> mMailData;
};

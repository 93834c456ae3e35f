#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;

// The marks of the subscriptions that an offer wants, side by side.
class SubscriptionMarks : public Component {
    COMPONENT(SubscriptionMarks, Component)
public:
    void Populate(const List<std::string>& groups);

    Ref<Image> subIconTemplate;

private:
    List<Ref<Image>> listSubsIcon;
};

#include "engine/scene/ObjectName.h"

#include <memory>
#include <unordered_map>

static std::unordered_map<std::string_view, std::unique_ptr<ObjectName>>& Names()
{
    static auto* names = new std::unordered_map<std::string_view, std::unique_ptr<ObjectName>>; // objects may outlive static ones
    return *names;
}

ObjectName* ObjectName::Find(std::string_view text)
{
    auto found = Names().find(text);
    return found == Names().end() ? nullptr : found->second.get();
}

ObjectName& ObjectName::Use(std::string_view text)
{
    if (ObjectName* known = Find(text)) return known->Use();
    auto name = std::make_unique<ObjectName>(std::string(text));
    std::string_view key = name->text;
    return Names().emplace(key, std::move(name)).first->second->Use();
}

ObjectName& ObjectName::Use()
{
    ++uses;
    return *this;
}

ObjectName& ObjectName::UseForCopy()
{
    if (!ofCopies) ofCopies = &Use(text + "(Clone)");
    return ofCopies->Use();
}

void ObjectName::Drop()
{
    if (--uses > 0) return;
    if (ofCopies) ofCopies->Drop();
    Names().erase(text);
}

// The models of superstars that tables name: one template for all.
#include "engine/assets/Content.h"
#include "engine/core/Json.h"

static Value Named(std::string_view name) { return ValueMap{{"name", name}}; }

// "Characters/" + group + "/" + model + "/" + file.
static bool MakeModel(std::string_view path, std::string_view extension, std::string* bytes)
{
    static constexpr std::string_view kFolder = "Characters/";
    if (extension != ".json" || !path.starts_with(kFolder)) return false;
    if (!bytes) return true;
    path.remove_prefix(kFolder.size());
    const size_t first = path.find('/'), second = path.find('/', first + 1);
    std::string_view model = second == path.npos ? path.substr(path.rfind('/') + 1) : path.substr(first + 1, second - first - 1);

    ValueList bones;
    for (const char* bone :
        {"Puppet_Pelvis", "Puppet_Spine", "Puppet_Head", "Puppet_R_Hand", "Puppet_L_Hand", "Puppet_R_Foot", "Puppet_L_Foot"})
        bones.Add(Named(bone));
    const ValueList components{ValueMap{{"class", "Animator"}}, ValueMap{{"class", "FighterFigure"}, {"model", model}},
        ValueMap{{"class", "WrestlerClipEventReceiver"}}};
    const ValueList children{ValueMap{{"name", "Puppet"}, {"children", bones}}, Named("Ability_Prop"), Named("Ability_Prop_Disabled")};
    *bytes = Json::Write(ValueMap{{"name", model}, {"components", components}, {"children", children}});
    return true;
}
static const bool s_known = Content::AddSource(MakeModel);

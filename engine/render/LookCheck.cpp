// What can be wrong in content/look, said with file and line.

#include "engine/content/Content.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "engine/render/LookFile.h"
#include "engine/render/Palette.h"
#include "engine/render/Particles.h"
#include "engine/render/Recipe.h"

namespace engine {

namespace {

class LookCheck {
public:
    void Run() {
        const Node palette = ReadLookFile("palette.json"), models = ReadLookFile("models.json");
        const Node effects = ReadLookFile("effects.json");
        for (const auto& [name, color] : palette["colors"].Entries()) colors.push_back(name);
        for (const auto& [name, material] : palette["materials"].Entries()) materials.push_back(name);
        for (const auto& [name, shape] : models["shapes"].Entries()) shapes.push_back(name);
        file = "look/models.json";
        for (const auto& [name, meaning] : models["fields"].Entries()) fields.push_back(name);
        for (const auto& [name, model] : models["models"].Entries()) CheckModel(name, model);
        for (const std::string& kind : LookNames(palette["sets"]))
            for (const auto& [name, coat] : palette[kind].Entries())
                if (const Node* pattern = coat.Find("pattern"); pattern && !models["patterns"].Has(pattern->AsString()))
                    Content::Report("look/palette.json", pattern->line,
                                    "coat '" + name + "': no pattern '" + pattern->AsString() + "'");

        CheckClips(models["models"]);

        const std::vector<std::string> known = RecipeNames();
        for (const auto& [name, effect] : effects["effects"].Entries())
            for (const Node& kind : effect["particles"].Items())
                for (const Node& model : kind["models"].Items())
                    if (!FindRecipe(model.AsString()))
                        Unknown("look/effects.json", model, "effect '" + name + "'", "model", known);
    }

private:
    static void Unknown(const std::string& file, const Node& at, const std::string& who, const char* what,
                        const std::vector<std::string>& known) {
        const std::string nearest = NearestName(at.AsString(), known);
        Content::Report(file, at.line, who + ": no " + what + " '" + at.AsString() + "'; nearest: " + nearest);
    }

    /// Reports fields that nothing reads, because they must be misspelt.
    void CheckFields(const std::string& who, const Node& written) {
        for (const auto& [field, value] : written.Entries())
            if (!Contains(fields, field))
                Content::Report(file, value.line, who + ": no field '" + field + "'" + DidYouMean(field, fields));
    }

    void CheckNode(const std::string& who, const Node& node, std::vector<std::string>& names) {
        if (const Node* parent = node.Find("parent"); parent && !Contains(names, parent->AsString()))
            Unknown(file, *parent, who, "earlier node", names);
        const std::string& name = node["name"].AsString();
        if (Contains(names, name)) Content::Report(file, node.line, who + ": node '" + name + "' twice");
        names.push_back(name);
        CheckFields(who + "/" + name, node);
        if (node.Has("shape")) CheckShape(who + "/" + name, node);
    }

    void CheckShape(const std::string& who, const Node& node) {
        const auto isIn = [](const std::vector<std::string>& list, const Node& name) {
            return Contains(list, name.AsString());
        };
        if (!isIn(shapes, node["shape"])) Unknown(file, node["shape"], who, "shape", shapes);
        if (const Node* material = node.Find("material"); material && !isIn(materials, *material))
            Unknown(file, *material, who, "material", materials);
        for (const char* field : {"color", "color2"})
            if (const Node* color = node.Find(field); color && color->AsString()[0] != '$' && !isIn(colors, *color))
                Unknown(file, *color, who, "colour", colors);
        const std::string& shape = node["shape"].AsString();
        if ((shape == "lathe" || shape == "extrude") && node["points"].Size() < 3)
            Content::Report(file, node.line, who + ": needs at least three points");
        if (node["size"].Size() == 0) Content::Report(file, node.line, who + ": has no size");
    }

    void CheckModel(const std::string& who, const Node& model) {
        std::vector<std::string> names;
        CheckFields(who, model);
        for (const Node& node : model["nodes"].Items()) CheckNode(who, node, names);
        // The vertices store the number of their node in one byte.
        if (names.empty() || names.size() > 200) Content::Report(file, model.line, who + ": needs 1 to 200 nodes");
        for (const auto& [variant, changes] : model["variants"].Entries()) {
            std::vector<std::string> more = names;
            CheckFields(who + ":" + variant, changes);
            for (const Node& node : changes["add"].Items()) CheckNode(who + ":" + variant, node, more);
            for (const auto& [node, changed] : changes["nodes"].Entries()) {
                CheckFields(who + ":" + variant + "/" + node, changed);
                if (!Contains(names, node))
                    Content::Report(file, changed.line,
                                    who + ":" + variant + " changes an unknown node '" + node + "'");
            }
        }
        for (const Node& paint : model["paint"].Items()) {
            if (!Contains(names, paint["on"].AsString())) Unknown(file, paint["on"], who, "node to paint", names);
            CheckFields(who + ": paint", paint);
            CheckShape(who + ": paint", paint);
        }
    }

    /// A track must fit one of the models that use its set.
    static void CheckClips(const Node& models) {
        const Node all = ReadLookFile("clips.json");
        std::vector<std::string> channels;
        for (const auto& [name, meaning] : all["channels"].Entries()) channels.push_back(name);
        for (const auto& [set, about] : all["index"].Entries()) {
            std::vector<std::string> nodes;
            for (const auto& [name, model] : models.Entries())
                if (model["clips"].AsString() == set)
                    for (const Node& node : model["nodes"].Items()) nodes.push_back(node["name"].AsString());
            for (const auto& [name, clip] : all[set].Entries()) {
                const Node& told = about[name];
                if (told[1].AsFloat() != clip["length"].AsFloat() || told[2].AsBool() != clip["loop"].AsBool())
                    Content::Report("look/clips.json", clip.line,
                                    set + "/" + name + ": \"index\" must tell of it, with the same length and loop");
                for (const Node& track : clip["tracks"].Items()) {
                    if (!Contains(channels, track["channel"].AsString()))
                        Unknown("look/clips.json", track["channel"], set + "/" + name, "channel", channels);
                    if (!Contains(nodes, track["node"].AsString()))
                        Unknown("look/clips.json", track["node"], set + "/" + name, "node", nodes);
                }
            }
        }
    }

    std::string file;
    std::vector<std::string> colors, materials, shapes, fields;
};

CONTENT_VALIDATOR("look", [] { LookCheck().Run(); })

}  // namespace

}  // namespace engine

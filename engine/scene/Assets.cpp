// The code for engine/content/Assets.h. It is in this folder because the fields of assets may refer to templates.
#include "engine/content/Assets.h"

#include <map>
#include <memory>

#include "engine/content/Content.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneBuilder.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// Keeps the parsed node, so that the asset can be made at its first use without reading the file
// again.
struct AssetSource {
    std::string file;
    Node node;
};
// `sources` and `names` describe what the content folder offers, and `readFrom` is the root they
// were read from. `loaded` owns the assets made so far; a null entry in it stands for a name whose
// type was no kind of asset.
struct AssetStore {
    std::string readFrom;
    std::map<std::string, AssetSource> sources;
    std::vector<std::string> names;
    std::map<std::string, std::unique_ptr<Asset>> loaded;
};
std::vector<std::function<Ref<Asset>(const std::string&)>>& Finders() {
    static std::vector<std::function<Ref<Asset>(const std::string&)>> finders;
    return finders;
}

// Never deleted, so the loaded assets are not destroyed by the program's exit.
AssetStore& Store() {
    static AssetStore* store = new AssetStore;
    return *store;
}

void AddSource(const std::string& file, const std::string& name, const Node& node) {
    if (name.empty()) return Content::Report(file, node.line, "an asset in a list needs a \"name\"");
    // The first asset of a name wins. A later one is reported and does not get into `names`
    // either, so each name is listed once.
    if (!Store().sources.emplace(name, AssetSource{file, node}).second)
        return Content::Report(file, node.line, "there are two assets called '" + name + "'; this one is left out");
    Store().names.push_back(name);
}

/// Finds the names of all assets, once. Each asset is made when it is first loaded.
AssetStore& KnownAssets() {
    AssetStore& store = Store();
    // A change of the content root makes the names be read anew, and so does Forget(), which
    // empties `readFrom`.
    if (store.readFrom == Content::Root()) return store;
    store.readFrom = Content::Root();
    store.sources.clear();
    store.names.clear();
    for (const std::string& file : Content::Files(".asset")) {
        Node node;
        if (!Content::Read(file, node)) continue;
        if (node.IsList() && node.Items().empty()) Content::Report(file, node.line, "there is no asset in it");
        const size_t slash = file.rfind('/');
        // The 6 is the length of ".asset". For "sounds/bell.asset" the slash is at 6 and the size
        // is 17, so 17 - 6 - 1 - 6 = 4 characters are left: "bell". Without a slash, npos + 1
        // wraps to 0 and the name starts at the front.
        const std::string stem = file.substr(slash + 1, file.size() - slash - 1 - 6);
        if (node.IsList())
            for (const Node& one : node.Items()) AddSource(file, one["name"].AsString(), one);
        else
            AddSource(file, stem, node);
    }
    return store;
}

/// References of assets: other assets and templates.
struct AssetContext final : ReadContext {
    struct Pending {
        Node node;
        std::function<bool(Object*)> assign;
    };
    std::string file, who;
    std::vector<Pending> pending;
    void Error(int line, const std::string& message) override { Content::Report(file, line, who + ": " + message); }
    // Only notes the reference. Finish() looks it up once the whole asset has been read.
    void Resolve(const Node& node, const std::type_info&, std::function<bool(Object*)> assign) override {
        pending.push_back({node, std::move(assign)});
    }
    // May load further assets through Assets::Find(). Each of those has a context of its own, so
    // `pending` does not change during the loop.
    void Finish() {
        for (const Pending& reference : pending) {
            std::string text = reference.node.AsString();
            bool fits = false;
            if (text.starts_with("template:")) {
                const size_t at = text.find('@');
                const std::string component = at == std::string::npos ? "" : text.substr(at + 1);
                // "template:door@Lock" has its '@' at 13, so 13 - 9 = 4 characters give "door",
                // and the component is "Lock". Without an '@' the count is npos, which takes the
                // whole rest.
                if (const Ref<Entity> entity = Templates::Load(text.substr(9, at == std::string::npos ? at : at - 9))) {
                    // Without a component name the entity itself is tried first, then its
                    // components in order until one is accepted. With a name, only components of
                    // that class are tried.
                    fits = component.empty() && reference.assign(entity.Get());
                    for (Component* one : entity->Components())
                        if (!fits && (component.empty() || one->Class()->shortName == component))
                            fits = reference.assign(one);
                }
            } else {
                const Ref<Asset> asset = Assets::Find(text.starts_with("asset:") ? text.substr(6) : text);
                fits = asset && reference.assign(asset.Get());
                // The asset exists but was refused, so the message names its class, and the
                // general one below is skipped.
                if (asset && !fits) {
                    Error(reference.node.line,
                          "'" + text + "' is a " + asset->Class()->shortName + ", which does not fit here");
                    continue;
                }
            }
            if (!fits)
                Error(reference.node.line,
                      "no asset or template '" + text + "' that fits here" + DidYouMean(text, Assets::Names()));
        }
    }
};

}  // namespace

Ref<Asset> Assets::Find(const std::string& name) {
    const auto loaded = Store().loaded.find(name);
    // Also answers for names that failed before, with null, and for assets that are still being
    // read further up the call stack.
    if (loaded != Store().loaded.end()) return loaded->second.get();
    AssetStore& store = KnownAssets();
    const auto source = store.sources.find(name);
    if (source == store.sources.end()) {
        // Finders are asked only for names that no file defines. What they return is not stored
        // here, so they are asked again on each call.
        for (const auto& find : Finders())
            if (const Ref<Asset> found = find(name)) return found;
        return nullptr;
    }

    const auto& [file, node] = source->second;
    const std::string type = node["type"].AsString();
    const ClassInfo* info = ClassInfo::Find(type);
    // Owns the object until it has proved to be an Asset, so one of another class is freed on the
    // way out.
    std::unique_ptr<Object> made(info ? info->Make() : nullptr);
    Asset* asset = dynamic_cast<Asset*>(made.get());
    if (!asset) {
        Content::Report(file, node.line, "'" + type + "' is no kind of asset" + (info ? "" : NearestClass(type)));
        // Remembers the failure, so the next call returns null without a second report.
        store.loaded[name] = nullptr;
        return nullptr;
    }
    made.release();
    asset->name = name;
    store.loaded[name].reset(
        asset);  // stored before its references are read, because these may refer back to this asset
    AssetContext context;
    context.file = file;
    context.who = name;
    ReadObject(node, *info, asset, context, {"type", "name", "note"});
    // Must come before OnLoaded(), which can then use the references. In a circle, where A refers
    // to B and B back to A, B gets A while A is unfinished, and B's OnLoaded() runs before A's.
    context.Finish();
    asset->OnLoaded();
    ContentCheck check(file, node.line, name);
    asset->Check(check);
    return asset;
}

void Assets::AddFinder(std::function<Ref<Asset>(const std::string& name)> finder) {
    Finders().push_back(std::move(finder));
}

Ref<Asset> Assets::Load(const std::string& name) { return Find(name); }

Ref<Asset> Assets::SettingsOf(const ClassInfo& info, bool orDefaults) {
    const Ref<Asset> found = Find(info.shortName);
    // The settings of a class are the asset that bears its short name. One of an unrelated class
    // under that name does not count.
    if (found && found->Class() && found->Class()->Is(info)) return found;
    return orDefaults ? Adopt(info.shortName, info) : nullptr;
}

// Makes an asset without a file. It replaces and destroys what was loaded under the name, and
// later calls of Find() return it. OnLoaded() and Check() are not called, and Names() does not
// list it.
Ref<Asset> Assets::Adopt(const std::string& name, const ClassInfo& info) {
    Asset* asset = dynamic_cast<Asset*>(info.Make());
    if (!asset) return nullptr;
    asset->name = name;
    Store().loaded[name].reset(asset);
    return asset;
}

const std::vector<std::string>& Assets::Names() { return KnownAssets().names; }

void Assets::Forget() {
    // Destroys all loaded assets, including adopted ones, which no file can bring back.
    Store().loaded.clear();
    Store().readFrom.clear();
    Templates::Forget();
}

// ---- validation ----

static void ValidateAssets() {
    // Called for the reports that Find() makes on the way. An asset that is already loaded is not
    // checked again.
    for (const std::string& name : Assets::Names()) Assets::Find(name);
}
CONTENT_VALIDATOR("assets", ValidateAssets)

static void ValidateScenes() {
    const std::vector<std::string>& built = Scenes::BuildList();
    for (const std::string& name : built)
        if (!Content::Exists("scenes/" + name + ".scene"))
            Content::Report("scenes/build.json", 0, "there is no scene '" + name + "'");
    for (const std::string& file : Content::Files(".scene")) {
        Node root;
        if (!Content::Read(file, root)) continue;
        Scene scratch;
        scratch.searchable = false;
        // The scene is built only so that its errors are reported, and is thrown away at once.
        SceneBuilder(file).Build(root, scratch);
        for (Entity* entity : scratch.Roots()) Destroy(entity);
        // Carries out the destructions now, while `scratch` still exists, and before the next
        // scene is built.
        World::Get().RunDestructions();
    }
}
CONTENT_VALIDATOR("scenes", ValidateScenes)

static void ValidateTemplates() {
    for (const std::string& file : Content::Files(".template", "templates")) Templates::Load(TemplateName(file));
}
CONTENT_VALIDATOR("templates", ValidateTemplates)

}  // namespace engine

/*
 * Keeps a drawable figure in step with its entity and does the work as late as it can. The figure
 * is built on first use; after that, a pose change raises a version number, and a refresh
 * recomputes the node places when that number or the entity's place differs from what was last
 * shown. A pose callback may wait until somebody asks for the pose or a place. Material properties
 * live in maps outside the figure, so they survive a rebuild.
 */
#include "engine/render/ModelRenderer.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/content/Content.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "engine/render/ModelNode.h"
#include "engine/render/NodePlace.h"

namespace engine {

REGISTER(ModelRenderer)
REGISTER(FlatPiece, ModelRenderer)
REGISTER(PieceRow, ModelRenderer)

namespace {
std::vector<ModelRenderer*> shownRenderers;
}

const std::vector<ModelRenderer*>& ModelRenderer::Shown() { return shownRenderers; }

void ModelRenderer::OnEnabled() { shownRenderers.push_back(this); }
void ModelRenderer::OnDisabled() { std::erase(shownRenderers, this); }

void ModelRenderer::Check(ContentCheck& check) const {
    const Recipe* recipe = FindRecipe(model);
    if (!recipe) return check.Error("no model '" + model + "'; nearest: " + NearestName(model, RecipeNames()));
    const std::vector<std::string> variants = VariantNames(model);
    check.That(variant.empty() || Contains(variants, variant),
               "model '" + model + "' has no variant '" + variant + "'");
    check.That(coat.empty() || Palette::Get().FindSet(coat),
               "no coat '" + coat + "'" + DidYouMean(coat, Palette::Get().SetNames()));
    recipe = FindRecipe(model, variant);
    for (const auto* list : {&show, &hide})
        for (const std::string& node : *list)
            check.That(recipe->Find(node) >= 0, "model '" + model + "' has no node '" + node + "'");
}

// Build() takes its recipe from here, so FlatPiece and PieceRow lay their own pieces by overriding
// this alone.
const Recipe* ModelRenderer::FindSource() const { return FindRecipe(model, variant); }

void ModelRenderer::Build() {
    // Set first, because SetNodeShown() below goes through FindNode(), which would otherwise call
    // Build() again without end.
    isBuilt = true;
    // The outline is set on the figure itself, so it would be lost with the old figure.
    const std::optional<Color> outline = figure.outline;
    figure = engine::Figure(FindSource(), coat);
    figure.outline = outline;
    if (figure.IsEmpty()) {
        if (!model.empty()) Log::Error(this, "[Render] no model '" + model + "', nothing is drawn");
        return;
    }
    // The renderer can take the figure's shadow away but cannot add one.
    figure.castsShadow &= castsShadow;
    for (const std::string& node : show) SetNodeShown(node, true);
    // Runs after the show list, so a node named in both ends up hidden.
    for (const std::string& node : hide) SetNodeShown(node, false);
    ApplyProperties();
    PoseChanged();
    Refresh();
    drivers.clear();
    GetEntity().VisitChildren<ModelNode>(true, [this](ModelNode& node) {
        if (node.Model() != this) return;  // belongs to a model further down
        node.Attach(*this);
        if (node.mode == ModelNode::Mode::Drive) drivers.push_back(&node);
    });
}

static Mat4 PlaceOf(const ModelRenderer& model) {
    if (model.offset == Vec3(0) && model.turn == Vec3(0) && model.scale == Vec3(1))
        return model.GetEntity().WorldMatrix();
    // Read from the right: scale, then turn, then offset, all in the entity's space. With scale 2,
    // no turn and offset (0, 1, 0), the point (1, 0, 0) lands at (2, 1, 0) before the entity's
    // matrix applies.
    return model.GetEntity().WorldMatrix() * glm::translate(Mat4(1), model.offset) *
           glm::mat4_cast(FromEuler(model.turn)) * glm::scale(Mat4(1), model.scale);
}

/// Brings the figure up to date with its entity and with the nodes that entities drive.
void ModelRenderer::Refresh() {
    if (figure.IsEmpty()) return;
    // Must precede the comparison, since a callback that writes through Pose() changes
    // poseVersion.
    LayDuePose();
    const uint32_t placeVersion = GetEntity().PlaceVersion();
    if (placeVersion != shownPlace || poseVersion != shownPose) {
        shownPlace = placeVersion;
        shownPose = poseVersion;
        figure.place = PlaceOf(*this);
        figure.layer = GetEntity().layer;
        figure.Update();
    }
    // Nodes that entities drive come second, because their place is computed relative to the updated model.
    bool isDriven = false;
    for (const Ref<ModelNode>& driver : drivers)
        if (driver) isDriven |= driver->Drive(*this);
    if (!isDriven) return;
    figure.Update();
    PoseChanged();
    // Counts the driven places as shown, or the next Refresh() would update the figure again for
    // nothing.
    shownPose = poseVersion;
}

void ModelRenderer::PoseChanged() {
    // Shared by all renderers, which is what keeps two models from having the same number.
    static uint32_t latest = 0;
    poseVersion = ++latest;
}

uint32_t ModelRenderer::PoseVersion() {
    if (!isBuilt) Build();
    // Drivers move nodes during Refresh(), so with them the version is known only after one;
    // without them, running the waiting callback is enough.
    if (drivers.empty())
        LayDuePose();
    else
        Refresh();
    return poseVersion;
}

engine::Figure& ModelRenderer::Figure() {
    if (!isBuilt) Build();
    Refresh();
    return figure;
}

void ModelRenderer::SetModel(const std::string& newModel, const std::string& newVariant) {
    if (isBuilt && model == newModel && variant == newVariant) return;
    model = newModel, variant = newVariant;
    if (isBuilt) Build();
}

void ModelRenderer::SetCoat(const std::string& newCoat) {
    coat = newCoat;
    if (isBuilt) figure.SetCoat(coat);
}

int ModelRenderer::FindNode(std::string_view node) {
    if (!isBuilt) Build();
    return figure.FindNode(node);
}

bool ModelRenderer::SetNodeShown(const std::string& name, bool isShown) {
    const int node = FindNode(name);
    if (node < 0) return false;
    figure.Pose().nodes[size_t(node)].isShown = isShown;
    PoseChanged();
    return true;
}

ModelPose& ModelRenderer::Pose() {
    if (!isBuilt) Build();
    // Run first, so that what the caller writes now lies on top of the earlier callback's pose.
    LayDuePose();
    PoseChanged();
    return figure.Pose();
}

void ModelRenderer::PoseLater(const Callback<>& writePose) {
    if (duePose == writePose) return;
    LayDuePose();  // run the earlier callback first: two components may pose different nodes of one model
    duePose = writePose;
}

void ModelRenderer::LayDuePose() {
    // Emptied before the call: the callback may use Pose(), which comes back here and must find
    // nothing left to run.
    if (duePose) std::exchange(duePose, {})();
}

Mat4 ModelRenderer::NodeMatrix(int node) {
    if (!isBuilt) Build();
    // Unknown nodes and empty models fall back to the entity, so NodePosition() of a wrong name
    // gives the entity's position.
    if (node < 0 || figure.IsEmpty()) return GetEntity().WorldMatrix();
    LayDuePose();
    const bool isUpToDate = poseVersion == shownPose && GetEntity().PlaceVersion() == shownPlace;
    // With driven nodes the whole model must be updated.
    if (isUpToDate || !drivers.empty()) return Figure().NodeMatrix(node);
    return PlaceOfNode(figure.Source(), figure.Pose(), PlaceOf(*this), node);
}

Vec3 ModelRenderer::NodePosition(std::string_view node) { return Vec3(NodeMatrix(FindNode(node))[3]); }

LookBounds ModelRenderer::WorldBounds() {
    if (!isBuilt) Build();
    // The box does not depend on the pose, so the model need not be posed for it.
    const LookBounds bounds = figure.IsEmpty() ? LookBounds() : figure.Source().bounds.Moved(PlaceOf(*this));
    // An empty model gets a box without size at the entity, so Height() is 0.
    return bounds.IsEmpty() ? LookBounds{GetEntity().Position(), GetEntity().Position()} : bounds;
}

void ModelRenderer::SetFloat(const std::string& property, float value) {
    floats[property] = value;
    ApplyProperties();
}

void ModelRenderer::SetColor(const std::string& property, Color value) {
    colors[property] = value;
    ApplyProperties();
}

float ModelRenderer::GetFloat(const std::string& property) const {
    const auto found = floats.find(property);
    return found == floats.end() ? 0 : found->second;
}

Color ModelRenderer::GetColor(const std::string& property) const {
    const auto found = colors.find(property);
    return found == colors.end() ? Color() : found->second;
}

void ModelRenderer::PaintOver(Color color) {
    SetColor("_OverlayColor", color);
    SetFloat("_UseOverlay", 1);
    SetFloat("_OverlayStrength", 1);
}

void ModelRenderer::ApplyProperties() {
    // Static, because a text of this length would allocate in every frame.
    static const std::string strength = "_OverlayStrength";
    figure.dirt = GetFloat("_DirtAlpha");
    figure.overlay = GetColor("_OverlayColor");
    // The colour's own alpha is replaced: with _UseOverlay 1 and _OverlayStrength 0.4 it becomes
    // 0.4, and with _UseOverlay 0 or unset it becomes 0.
    figure.overlay.a = GetFloat("_UseOverlay") > 0 ? GetFloat(strength) : 0;
    figure.hasSpiralEyes = GetFloat("_SpiralEyes") > 0;
    figure.opacity = 1 - Clamp01(GetFloat("_Transparency"));
}

}  // namespace engine

#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/render/Figure.h"
#include "engine/render/LaidPiece.h"
#include "engine/scene/Entity.h"

namespace engine {

class ModelNode;

/// Shows a model of content/look at its entity. Poses, places and sizes are right without a window too.
class ModelRenderer : public Component {
public:
    // ---- what is shown ----
    void SetModel(const std::string& newModel, const std::string& newVariant = {});
    void SetCoat(const std::string& newCoat);
    /// False when the model has no such node.
    bool SetNodeShown(const std::string& node, bool isShown);

    // ---- pose ----
    /// -1 when the model has no such node.
    int FindNode(std::string_view node);
    /// The changes to the rest pose. Call this again each time you write to it, and do not keep the reference: the call
    /// tells the renderer that something moves.
    ModelPose& Pose();
    /// `writePose` is called when the pose is next needed, because the model is drawn or asked for a place. Most models
    /// are out of view, so this saves a lot of work.
    void PoseLater(const Callback<>& writePose);
    /// The place of a node in the world, in the present pose.
    Mat4 NodeMatrix(int node);
    /// A number that changes whenever a node may have moved relative to the entity. No two models share one.
    uint32_t PoseVersion();
    Vec3 NodePosition(std::string_view node);

    /// Box in the world round the resting model.
    LookBounds WorldBounds();
    /// Height of the resting model, in metres.
    float Height() { return WorldBounds().Size().y; }

    // ---- material properties, of this renderer alone ----
    /// "_DirtAlpha" 0 to 1; "_UseOverlay" 0 or 1; "_OverlayStrength" 0 to 1; "_SpiralEyes" 0 or 1;
    /// "_Transparency" 0 to 1, where nothing is left to see.
    /// Other names are kept and change nothing.
    void SetFloat(const std::string& property, float value);
    float GetFloat(const std::string& property) const;
    /// "_OverlayColor".
    void SetColor(const std::string& property, Color value);
    Color GetColor(const std::string& property) const;
    /// The whole model in one colour.
    void PaintOver(Color color);

    /// Draws an outline round the whole model, for things that the player can use.
    void ShowOutline(Color color) { Figure().outline = color; }
    void HideOutline() { Figure().outline.reset(); }

    /// The model itself, up to date; for the renderer and for rooms that build on it.
    engine::Figure& Figure();
    static const std::vector<ModelRenderer*>& Shown();

    // Set in the scene. The model stands at its entity, moved by these.
    std::string model, variant, coat;
    std::vector<std::string> show, hide;  // nodes that the recipe hides or shows otherwise
    Vec3 offset{0}, turn{0}, scale{1};
    bool castsShadow = true;
    FIELDS(model, variant, coat, show, hide, offset, turn, scale, castsShadow)

    void OnCreated() override { Figure(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void Check(ContentCheck& check) const override;

protected:
    /// The recipe of the model; null when there is nothing to show.
    virtual const Recipe* FindSource() const;

private:
    friend class ModelNode;
    void Build();
    void Refresh();
    void LayDuePose();
    void PoseChanged();
    void ApplyProperties();

    engine::Figure figure;
    bool isBuilt = false;
    uint32_t poseVersion = 0;
    uint32_t shownPose = 0, shownPlace = 0;  // the versions of pose and place that the figure was last updated for
    std::vector<Ref<ModelNode>> drivers;
    std::map<std::string, float> floats;
    std::map<std::string, Color> colors;
    Callback<> duePose;
};

/// A wall's covering, a floor, a ceiling or a lawn: a flat piece laid over an area, with holes for doors and windows.
class FlatPiece final : public ModelRenderer {
public:
    Vec2 size{2, 2};              // metres; of walls width and height, of floors width and depth
    std::vector<LaidHole> holes;  // from the area's middle; of walls from its foot
    FIELDS(size, holes)

protected:
    const Recipe* FindSource() const override { return LayFlatPiece(model, size, holes); }
};

/// A row of whole pieces, such as a fence, along the entity's right.
class PieceRow final : public ModelRenderer {
public:
    float length = 2;
    FIELDS(length)

protected:
    const Recipe* FindSource() const override { return LayRow(model, length); }
};

}  // namespace engine

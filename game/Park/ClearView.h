#pragma once
#include "engine/Prelude.h"
#include "engine/render/ModelRenderer.h"

/// Sits on the camera and makes things transparent that stand between it and the character that it follows.
class ClearView final : public Component {
public:
    void OnLateFrame() override;

private:
    struct Thing {
        Ref<ModelRenderer> model;
        float clearness = 0;
        bool isBetween = false;
    };
    void Find();
    void Between(const Ref<ModelRenderer>& model);
    /// Whether a part of the model lies on the line from one point to the other. A tree's crown has no collider.
    static bool Covers(ModelRenderer& model, Vec3 from, Vec3 to);
    /// How transparent it becomes. Of a tree right before the eye nothing is left, because even faintly it would lie
    /// over half of the picture as a grey patch with hard edges.
    static float Clearness(ModelRenderer& model, Vec3 eye);
    std::vector<Thing> things;  // everything that is transparent or still fading back
};

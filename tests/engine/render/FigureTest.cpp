/*
 * Tests model recipes and the figures made from them, without drawing anything. The size that a
 * recipe states is compared with the mesh built from it, variants are compared with their plain
 * model, and a cat's head is turned and hidden to see what becomes of its nose.
 */
#include "engine/render/Figure.h"

#include <gtest/gtest.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/ModelMesh.h"

namespace {

using namespace engine;

TEST(Recipe, KnowsItsSizeWithoutAMesh) {
    for (const char* name : {"cat", "sofa", "bowl", "bath", "guitar", "train", "plant", "crown"}) {
        SCOPED_TRACE(name);
        const Recipe& recipe = *FindRecipe(name);
        const ModelMesh mesh = BuildModel(recipe, Detail::Far);
        LookBounds drawn;
        for (const ModelVertex& vertex : mesh.vertices) {
            bool isHidden = false;
            // Hiding a node hides all below it, so the walk goes from the vertex's first node up
            // to the root, whose parent is negative. Hidden parts must not count for the size.
            for (int node = vertex.nodes[0]; node >= 0; node = recipe.nodes[size_t(node)].parent)
                isHidden |= recipe.nodes[size_t(node)].isHidden;
            if (!isHidden) drawn.Add(vertex.position);
        }
        for (int axis = 0; axis < 3; ++axis)
            EXPECT_NEAR(drawn.Size()[axis], recipe.bounds.Size()[axis], 0.02f + 0.08f * drawn.Size()[axis]);
    }
}

TEST(Recipe, VariantsChangeTheirModel) {
    const Recipe &cat = *FindRecipe("cat"), &kitten = *FindRecipe("cat", "kitten"),
                 &longhair = *FindRecipe("cat", "longhair");
    EXPECT_LT(kitten.bounds.Size().y, cat.bounds.Size().y * 0.8f);
    EXPECT_GT(longhair.nodes.size(), cat.nodes.size());
    EXPECT_EQ(FindRecipe("unicorn"), nullptr);
}

TEST(Figure, PoseIsAddedToTheRestPose) {
    Figure cat("cat", "", "marmalade");
    cat.place = glm::translate(Mat4(1), Vec3(5, 0, 0));
    cat.Update();
    const int head = cat.FindNode("Head"), nose = cat.FindNode("nose");
    const Vec3 resting(cat.NodeMatrix(nose)[3]);
    EXPECT_NEAR(resting.x, 5, 1e-4f);

    cat.Pose().nodes[size_t(head)].turn.y = 90;  // to its right
    cat.Update();
    EXPECT_GT(cat.NodeMatrix(nose)[3].x, 5.1f);
    cat.Pose().Reset();
    // The nose hangs below the head and is hidden with it, but its matrix must still be worked
    // out, here back at the resting place.
    cat.Pose().nodes[size_t(head)].isShown = false;
    cat.Update();
    EXPECT_LT(glm::distance(Vec3(cat.NodeMatrix(nose)[3]), resting), 1e-4f);
    EXPECT_FALSE(cat.IsNodeShown(nose));
}

}  // namespace

#pragma once
#include "engine/Prelude.h"

/// Smooth curves through points (centripetal Catmull-Rom splines, which neither overshoot nor loop).
struct Splines {
    /// Returns `segments` + 1 points of the curve, equally many for each piece between two given points. Returns
    /// nothing and logs an error if there is only one given point.
    static std::vector<Vec3> MakeSpline(const std::vector<Vec3>& splinePoints, int segments, bool loop);
    /// The same, but fills a list of the caller, so that nothing is allocated.
    static void MakeSpline(const std::vector<Vec3>& splinePoints, int segments, bool loop, std::vector<Vec3>& curve);
    /// The curvature at the same points, seen from above. The sign tells to which side the curve bends.
    static std::vector<float> MakeCurvature(const std::vector<Vec3>& splinePoints, int segments, bool loop);

    /// A point between p1 (t = 0) and p2 (t = 1).
    static Vec3 GetSplinePoint3D(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);
    static float GetCurvature3D(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);
    static Vec3 GetBezierPoint3D(Vec3 anchor1, Vec3 control1, Vec3 anchor2, Vec3 control2, float t);

    // The same on a plane.
    static std::vector<Vec2> MakeSpline(const std::vector<Vec2>& splinePoints, int segments, bool loop);
    static Vec2 GetSplinePoint(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float t);
    static Vec2 GetBezierPoint(Vec2 anchor1, Vec2 control1, Vec2 anchor2, Vec2 control2, float t);

    /// One coordinate of a piece from x1 to x2 as a polynomial; dt0 to dt2 are the times between the four points.
    static void InitNonuniformCatmullRom(float x0, float x1, float x2, float x3, float dt0, float dt1, float dt2,
                                         Vec4& p);
    static float EvalCubicPoly(Vec4 p, float t) { return p.x + (p.y + (p.z + p.w * t) * t) * t; }

    template <class Point> static float VectorDistanceSquared(Point p, Point q) { return glm::dot(p - q, p - q); }

    /// Divides the same line into steps of equal length.
    static std::vector<Vec3> NormalizeSegmentNum(const std::vector<Vec3>& points, int segments);
    static std::vector<Vec3> NormalizeSegmentLength(const std::vector<Vec3>& points, float segmentLength);
};

namespace Client;

// Where a page folds when its corner is somewhere. All of it in the panel's own measure.
sealed partial class Book
{
    const float Degrees = 57.29578f;

    /// <summary>From a place on the screen into the book.</summary>
    public Vector3 TransformPoint(Vector3 global) => BookPanel.Transform.ToLocal(global) with { Z = 0 };

    /// <summary>The corner follows a point as far as the paper reaches, from the bottom and from the top of the spine.</summary>
    public Vector3 Calc_C_Position(Vector3 followLocation)
    {
        followPoint = followLocation;
        var corner = Within(followLocation, sb, radius1);
        return Within(corner, st, radius2);
    }

    /// <summary>The angle of the fold, which meets the bottom edge in <paramref name="t1"/>, never beyond the spine.</summary>
    public float Calc_T0_T1_Angle(Vector3 c, Vector3 bookCorner, out Vector3 t1)
    {
        var t0 = (c + bookCorner) / 2;
        float dy = bookCorner.Y - t0.Y, dx = bookCorner.X - t0.X;
        t1 = new Vector3(normalizeT1X(t0.X - dy * MathF.Tan(MathF.Atan2(dy, dx)), bookCorner, sb), sb.Y, 0);
        return MathF.Atan2(t1.Y - t0.Y, t1.X - t0.X) * Degrees;
    }

    public static float normalizeT1X(float t1, Vector3 corner, Vector3 sb) =>
        t1 > sb.X && corner.X < sb.X || t1 < sb.X && sb.X < corner.X ? sb.X : t1;

    /// <summary>Lays out the pages of a turn forwards.</summary>
    public void UpdateBookRTLToPoint(Vector3 followLocation)
    {
        mode = FlipMode.RightToLeft;
        Place(Shadow, TurnPageClip);
        Put(Right, TurnPageClip);
        Put(Left, BookPanel);
        Put(RightNext, BookPanel);
        c = Calc_C_Position(followLocation);
        float angle = Calc_T0_T1_Angle(c, ebr, out var t1);
        if (angle >= -90)
            angle -= 180;
        Fold(t1, angle + 90);
        Turn(Right, c, Towards(c, t1));
        Put(RightNext, NextPageClip);
        Put(Left, TurnPageClip);
        Left.Transform.MakeFirst();
        Put(Shadow, Right);
    }

    /// <summary>Lays out the pages of a turn back.</summary>
    public void UpdateBookLTRToPoint(Vector3 followLocation)
    {
        mode = FlipMode.LeftToRight;
        Place(ShadowLTR, TurnPageClip);
        Put(Left, TurnPageClip);
        Put(Right, BookPanel);
        Put(LeftNext, BookPanel);
        c = Calc_C_Position(followLocation);
        float angle = Calc_T0_T1_Angle(c, ebl, out var t1);
        if (angle < 0)
            angle += 180;
        Fold(t1, angle - 90);
        // it hangs at its other corner
        Turn(Left, c, Towards(c, t1) - 180);
        Left.Transform.Move(new Vector3(-Left.Size.X * Left.Transform.WorldScale.X, 0, 0), ownAxes: true);
        Put(LeftNext, NextPageClip);
        Put(Right, TurnPageClip);
        Right.Transform.MakeFirst();
        Put(ShadowLTR, Left);
    }

    void Fold(Vector3 t1, float angle)
    {
        Turn(TurnPageClip, t1, angle);
        Turn(NextPageClip, t1, angle);
    }

    void Turn(RectArea part, Vector3 place, float angle)
    {
        part.Transform.Rotation = Angles.ToRotation(new Vector3(0, 0, angle));
        part.Transform.Position = BookPanel.Transform.ToWorld(place);
    }

    static float Towards(Vector3 from, Vector3 to) => MathF.Atan2(to.Y - from.Y, to.X - from.X) * Degrees;

    static Vector3 Within(Vector3 point, Vector3 middle, float radius)
    {
        var way = point - middle;
        return way.Length() <= radius ? point : middle + way / way.Length() * radius;
    }

    static void Put(RectArea part, RectArea parent) => part.Transform.SetParent(parent.Transform);

    static void Place(RectArea part, RectArea parent)
    {
        Put(part, parent);
        (part.Transform.LocalPosition, part.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }
}

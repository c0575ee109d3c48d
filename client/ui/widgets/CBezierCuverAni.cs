namespace Client;

public enum E_CuverAnimType : sbyte { Normal, Loop, RandomLoop, PingPong, RandomPingPong }

/// <summary>
/// Moves an element of the interface, or an object of the scene, along a curve at an even speed. The curve is cut into short
/// straight steps; between its start and its end lies a point that bends it.
/// </summary>
[LuaBound]
public sealed class CBezierCuverAni
{
    [LuaBound] public UIElement? uiTarget;
    [LuaBound] public Transform? target;
    /// <summary>How long a step is, and how many there are at most.</summary>
    [LuaBound] public float radius = 4;
    [LuaBound] public int maxSegments = 60;
    /// <summary>Units of the interface or the world a second.</summary>
    [LuaBound] public float speed = 100;
    /// <summary>At the end of every pass.</summary>
    [LuaBound] public Action? endEvent;

    readonly List<Vector3> _resultPoints = [];
    E_CuverAnimType _curCurverAnimType;
    Vector3 _startPos, _midPos, _endPos, _initStartPos, _initMidPos, _initEndPos, _curPos;
    Vector3 _minStartPos, _maxStartPos, _minCtrlPoint, _maxCtrlPoint, _minEndPos, _maxEndPos;
    Tween? _twen;
    int _curIndex;
    bool _isPause, _isPingPong, isResumed;

    /// <summary>The next one to be reached.</summary>
    int FirstPoint => Math.Min(_curIndex, _resultPoints.Count - 1);

    [LuaBound] public CBezierCuverAni() { }

    /// <summary>What moves, on the screen, and its curve.</summary>
    /// <param name="mid">The point that bends the curve, which does not reach it.</param>
    [LuaBound]
    public void SetUIValue(UIElement? obj, Vector3 start, Vector3 mid, Vector3 end)
    {
        if (obj == null)
            return;
        uiTarget = obj;
        InitInfo(start, mid, end);
    }

    /// <summary>What moves, in the scene, and its curve.</summary>
    [LuaBound]
    public void SetGoValue(SceneObject? obj, Vector3 start, Vector3 mid, Vector3 end)
    {
        if (!obj.IsAlive())
            return;
        target = obj.Transform;
        InitInfo(start, mid, end);
    }

    /// <summary>Where the random modes begin and end, and how far their bending points lie from there.</summary>
    [LuaBound]
    public void SetRandomRange(Vector3 minStart, Vector3 maxStart, Vector3 minCtrlPoint, Vector3 maxCtrlPoint, Vector3 minEnd, Vector3 maxEnd)
    {
        (_minStartPos, _maxStartPos) = (minStart, maxStart);
        (_minCtrlPoint, _maxCtrlPoint) = (minCtrlPoint, maxCtrlPoint);
        (_minEndPos, _maxEndPos) = (minEnd, maxEnd);
    }

    /// <summary>0 moves once, 1 again and again, 3 forth and back; 2 and 4 do that between places drawn by chance.</summary>
    [LuaBound] public void SetAnimType(sbyte type) => _curCurverAnimType = (E_CuverAnimType)type;

    /// <param name="isReset">Begins at the start of the curve again.</param>
    [LuaBound]
    public void Start(bool isReset = true)
    {
        isResumed = false;
        Begin(isReset);
    }

    [LuaBound]
    public void Pause()
    {
        if (_twen == null)
            return;
        (_isPause, isResumed) = (true, false);
        EndStep();
    }

    /// <summary>Goes on from where it was paused; a curve that has not begun begins.</summary>
    [LuaBound]
    public void Resume()
    {
        if (isResumed && _twen != null)
            return;
        if (!_isPause)
        {
            Start();
            return;
        }
        (_isPause, isResumed) = (false, true);
        _curPos = target.IsAlive() ? target.Position : uiTarget?.Position ?? _curPos;
        MoveOn();
    }

    /// <summary>Leaves what moves where it is, and forgets the curve.</summary>
    [LuaBound]
    public void Stop()
    {
        _curIndex = 0;
        _isPause = _isPingPong = false;
        EndStep();
        _resultPoints.Clear();
        EngineLog.Plain("曲线运动暂停:::;");
    }

    /// <summary>Stops, and lets go of what it moves.</summary>
    [LuaBound]
    public void Destroy()
    {
        Stop();
        (uiTarget, target, endEvent) = (null, null, null);
        _curPos = _initStartPos = _initMidPos = _initEndPos = default;
        SetRandomRange(default, default, default, default, default, default);
    }

    void InitInfo(Vector3 start, Vector3 mid, Vector3 end)
    {
        (_startPos, _midPos, _endPos) = (_initStartPos, _initMidPos, _initEndPos) = (start, mid, end);
        (_curIndex, _curPos) = (0, start);
        _resultPoints.Clear();
    }

    void Begin(bool isReset)
    {
        if (!target.IsAlive() && uiTarget == null)
        {
            EngineLog.Warning("CBezierCuverAni-->Unable to start without setting a curved action target! target or uiTarget is null");
            return;
        }
        if (isReset)
            InitInfo(_initStartPos, _initMidPos, _initEndPos);
        if (_isPause)
            Stop();
        if (_resultPoints.Count == 0)
            Beizier();
        MoveOn();
    }

    void Beizier()
    {
        float distance = new Vector2(_endPos.X - _startPos.X, _endPos.Y - _startPos.Y).Length();
        int steps = (int)Math.Clamp(distance / radius, 1, Math.Max(maxSegments, 1));
        _resultPoints.Clear();
        for (int i = 1; i < steps; i++)
            _resultPoints.Add(Maths.Bezier(_startPos, _midPos, _endPos, (float)i / steps));
        _resultPoints.Add(_endPos);
    }

    /// <summary>One tween for the whole way: at the end of each step it would lose a part of a frame.</summary>
    void MoveOn()
    {
        EndStep();
        float length = 0;
        var from = _curPos;
        for (int i = FirstPoint; i < _resultPoints.Count; from = _resultPoints[i++])
            length += Vector3.Distance(from, _resultPoints[i]);
        float gone = 0;
        _twen = Tween.Float(() => 0, way =>
        {
            Advance(way - gone);
            gone = way;
        }, length, length / speed);
        (_twen.Ease, _twen.Completed) = (Ease.Linear, OnPassEnd);
    }

    void Advance(float way)
    {
        var place = _curPos;
        for (_curIndex = FirstPoint; ; _curIndex++)
        {
            var point = _resultPoints[_curIndex];
            float distance = Vector3.Distance(place, point);
            if (distance > way || _curIndex == _resultPoints.Count - 1)
            {
                Place(Maths.Towards(place, point, way));
                return;
            }
            (place, way) = (point, way - distance);
        }
    }

    void EndStep()
    {
        _twen?.Kill();
        _twen = null;
    }

    void Place(Vector3 position)
    {
        if (target.IsAlive())
            target.Position = position;
        else if (uiTarget != null)
            uiTarget.Position = position with { Z = 0 };
        _curPos = position;
    }

    void OnPassEnd()
    {
        Place(_resultPoints[^1]);
        _curIndex = 0;
        EndStep();
        endEvent?.Invoke();
        // the script may have stopped it, or begun something new
        if (_resultPoints.Count > 0 && _twen == null)
            BeginNextPass();
    }

    void BeginNextPass()
    {
        switch (_curCurverAnimType)
        {
            case E_CuverAnimType.Normal:
                return;
            case E_CuverAnimType.RandomLoop:
                _startPos = Between(_minStartPos, _maxStartPos);
                BendTo(Between(_minEndPos, _maxEndPos));
                Place(_startPos);
                break;
            case E_CuverAnimType.PingPong:
                _resultPoints.Reverse();
                Place(_resultPoints[0]);
                _curIndex = 1;
                break;
            case E_CuverAnimType.RandomPingPong:
                _startPos = _curPos;
                _isPingPong = !_isPingPong;
                BendTo(_isPingPong ? Between(_minStartPos, _maxStartPos) : Between(_minEndPos, _maxEndPos));
                break;
            default:
                Place(_startPos);
                break;
        }
        Begin(false);
    }

    void BendTo(Vector3 end)
    {
        _endPos = end;
        var (low, high) = (_minCtrlPoint, _maxCtrlPoint);
        _midPos = Between(new Vector3(end.X + low.X, _startPos.Y - low.Y, end.Z + low.Z), new Vector3(end.X + high.X, _startPos.Y - high.Y, end.Z + high.Z));
        Beizier();
        _curIndex = 1;
    }

    static Vector3 Between(Vector3 low, Vector3 high) =>
        new(Chance.Range(low.X, high.X), Chance.Range(low.Y, high.Y), Chance.Range(low.Z, high.Z));
}

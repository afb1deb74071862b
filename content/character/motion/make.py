#!/usr/bin/env python3
"""Writes the clips of fighters from key poses. Run it after a change.

Right is +x, up +y, forwards +z, in metres and degrees. A pose contains the position and rotation of
the hips, the lean of the upper body, and the positions of feet (on the ground) and hands (from the shoulder; the
first number is outwards). Legs and arms are calculated from them. Values that a key leaves out stay the same.
"""
import json, math, os

os.chdir(os.path.dirname(os.path.abspath(__file__)))

HIP, LEG, SHIN, FOOT = (0, 0.82, 0), (0.078, 0.78, 0), (0.086, 0.43, 0), (0.09, 0.08, -0.014)
CHEST, ARM, FOREARM, HAND = (0, 1.05, 0), (0.152, 1.165, 0), (0.197, 0.97, -0.004), (0.226, 0.775, 0.008)
STEP = 1 / 30


def sub(a, b): return tuple(x - y for x, y in zip(a, b))
def add(a, b): return tuple(x + y for x, y in zip(a, b))
def scale(a, k): return tuple(x * k for x in a)
def dot(a, b): return sum(x * y for x, y in zip(a, b))
def cross(a, b): return (a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0])
def length(a): return math.sqrt(dot(a, a))
def unit(a): return scale(a, 1 / max(length(a), 1e-9))
def times(m, v): return tuple(dot(row, v) for row in m)
def turned(m): return tuple(zip(*m))
def chain(*matrices):
    made = matrices[0]
    for m in matrices[1:]:
        made = tuple(tuple(dot(row, column) for column in turned(m)) for row in made)
    return made


def rotation(angles):
    """Returns the matrix for a rotation about x, then y, then z, which is the order in animation clips."""
    (cx, sx), (cy, sy), (cz, sz) = ((math.cos(math.radians(a)), math.sin(math.radians(a))) for a in angles)
    return chain(((cz, -sz, 0), (sz, cz, 0), (0, 0, 1)), ((cy, 0, sy), (0, 1, 0), (-sy, 0, cy)),
                 ((1, 0, 0), (0, cx, -sx), (0, sx, cx)))


def angles(m):
    y = math.asin(max(-1, min(1, -m[2][0])))
    return tuple(math.degrees(a) for a in (math.atan2(m[2][1], m[2][2]), y, math.atan2(m[1][0], m[0][0])))


def frame(along, towards):
    """Returns axes: the first lies along a limb, the second as near as possible to the direction of its joint."""
    first = unit(along)
    second = unit(sub(towards, scale(first, dot(towards, first))))
    return turned((first, second, cross(first, second)))


def limb(upper, lower, target, pole, rest):
    """Returns the rotations of both parts of a limb (inverse kinematics). Its end reaches the target, and the elbow or
    knee points towards `pole`. In the rest pose it points towards `rest`."""
    a, b = length(upper), length(lower)
    reach = min(max(length(target), abs(a - b) + 0.02), a + b - 0.002)
    along = unit(target)
    side = unit(sub(pole, scale(along, dot(pole, along))))
    bend = math.acos((a * a + reach * reach - b * b) / (2 * a * reach))
    joint = add(scale(along, a * math.cos(bend)), scale(side, a * math.sin(bend)))
    first = chain(frame(joint, side), turned(frame(upper, rest)))
    second = chain(frame(sub(scale(along, reach), joint), side), turned(frame(lower, rest)))
    return first, chain(turned(first), second)


REST = {"hip": (0, 0, 0), "turn": (0, 0, 0), "lean": (0, 0, 0), "head": (0, 0, 0),
        "fl": (-0.09, 0, 0), "fr": (0.09, 0, 0), "pl": (0, 0, 0), "pr": (0, 0, 0),
        "hl": (0.06, -0.38, 0.02), "hr": (0.06, -0.38, 0.02), "el": (0.5, -0.6, -1), "er": (0.5, -0.6, -1)}
STANCE = REST | {"hip": (0, -0.07, 0), "turn": (4, 16, 0), "lean": (8, 0, 0), "head": (-6, -12, 0),
                 "fl": (-0.1, 0, 0.17), "fr": (0.13, 0, -0.16), "pr": (0, 35, 0), "pl": (0, 5, 0),
                 "hl": (-0.04, 0.03, 0.25), "hr": (-0.07, 0, 0.18), "el": (0.5, -1, 0), "er": (0.6, -1, 0)}


def bones(pose):
    """Returns the angles of all bones in a pose, and the offset of the hips as "place"."""
    made = {"jnt_hip": angles(rotation(pose["turn"])), "place": pose["hip"]}
    hips = rotation(pose["turn"])
    half = rotation(scale(pose["lean"], 0.5))
    made["jnt_spine"] = made["jnt_chest"] = scale(pose["lean"], 0.5)
    made["jnt_head"] = pose["head"]
    for side, sign in (("l", -1), ("r", 1)):
        def own(v): return (sign * v[0], v[1], v[2])
        leg = add(add(HIP, pose["hip"]), times(hips, own(sub(LEG, HIP))))
        target = times(turned(hips), sub(add(pose["f" + side], (0, 0.08, 0)), leg))
        first, second = limb(own(sub(SHIN, LEG)), own(sub(FOOT, SHIN)), target, (0, 0.1, 1), (0, 0, 1))
        foot = chain(turned(chain(hips, first, second)), rotation(pose["p" + side]))
        made["jnt_leg_" + side], made["jnt_shin_" + side] = angles(first), angles(second)
        made["jnt_foot_" + side] = angles(foot)
        first, second = limb(own(sub(FOREARM, ARM)), own(sub(HAND, FOREARM)), own(pose["h" + side]),
                             own(pose["e" + side]), (0, 0, -1))
        made["jnt_arm_" + side], made["jnt_forearm_" + side] = angles(first), angles(second)
    return made


def near(new, old):
    """Returns the same rotation with angles as near as possible to the previous ones, so that curves don't jump."""
    x, y, z = new
    forms = [tuple(a + 360 * round((b - a) / 360) for a, b in zip(form, old))
             for form in ((x, y, z), (x + 180, 180 - y, z + 180))]
    return min(forms, key=lambda form: sum(abs(a - b) for a, b in zip(form, old)))


def smooth(t): return t * t * (3 - 2 * t)
def snap(t): return 1 - (1 - t) ** 3
def heavy(t): return t * t * t
def even(t): return t


def sample(keys, time):
    after = next((i for i, key in enumerate(keys) if key[0] >= time - 1e-6), len(keys) - 1)
    if after == 0: return keys[0][1]
    (start, a, _), (end, b, ease) = keys[after - 1], keys[after]
    t = ease(min((time - start) / (end - start), 1))
    return {name: tuple(x + (y - x) * t for x, y in zip(a[name], b[name])) for name in a}


def fit(points, slack):
    """Returns the keys of a smooth curve that stays within `slack` of the points, with as few keys as possible."""
    def slope(i):
        a, b = points[max(i - 1, 0)], points[min(i + 1, len(points) - 1)]
        return (b[1] - a[1]) / (b[0] - a[0])
    def worst(i, j):
        (t0, v0), (t1, v1), most, at = points[i], points[j], 0, None
        for k in range(i + 1, j):
            t = (points[k][0] - t0) / (t1 - t0)
            curve = ((2 * t ** 3 - 3 * t * t + 1) * v0 + (t ** 3 - 2 * t * t + t) * slope(i) * (t1 - t0) +
                     (3 * t * t - 2 * t ** 3) * v1 + (t ** 3 - t * t) * slope(j) * (t1 - t0))
            if abs(curve - points[k][1]) > most: most, at = abs(curve - points[k][1]), k
        return most, at
    def split(i, j):
        most, at = worst(i, j)
        return [i] if at is None or most <= slack else split(i, at) + split(at, j)
    if max(v for _, v in points) - min(v for _, v in points) < slack:
        return [{"time": 0, "value": round(points[0][1], 3)}]
    return [{"time": round(points[i][0], 3), "value": round(points[i][1], 3), "in": round(slope(i), 2),
             "out": round(slope(i), 2)} for i in split(0, len(points) - 1) + [len(points) - 1]]


def clip(name, *keys, loop=False, start=STANCE, events=()):
    poses, pose = [], start
    for time, changes, *ease in keys:
        pose = pose | changes
        poses.append((time, pose, ease[0] if ease else smooth))
    seconds = poses[-1][0]
    count = max(2, round(seconds / STEP))
    times_, before, curves = [seconds * i / count for i in range(count + 1)], {}, {}
    for time in times_:
        made = bones(sample(poses, time))
        for bone, values in made.items():
            if bone != "place": values = near(values, before.get(bone, (0, 0, 0)))
            before[bone] = values
            for axis, value in zip("xyz", values):
                what = ("jnt_hip", axis) if bone == "place" else (bone, "r" + axis)
                curves.setdefault(what, []).append((time, value))
    tracks = []
    for (bone, what), points in curves.items():
        keys_ = fit(points, 0.006 if len(what) == 1 else 1.5)
        if len(keys_) > 1 or abs(keys_[0]["value"]) > 0.01:
            tracks.append({"target": bone, "what": what, "curve": {"keys": keys_}})
    head = json.dumps({"name": name, "length": round(seconds, 3), "loop": loop})[1:-1]
    lines = ",\n".join("        " + json.dumps(track) for track in tracks)
    told = ",\n    \"events\": [\n" + ",\n".join("        " + json.dumps(event) for event in events) + "\n    ]" if events else ""
    with open(name + ".json", "w") as file:
        file.write("{\n    " + head + ",\n    \"tracks\": [\n" + lines + "\n    ]" + told + "\n}\n")


# Steps of fighters who keep facing an opponent. The feet touch the ground at the same times as in BattleRun.


def step(name, way, length, feet, body):
    """Makes a walking clip to the side (x) or back (z): one foot pushes while the other swings in that direction."""
    keys, count = [], 12
    for i in range(count + 1):
        pose = dict(body)
        for side, sign, phase in (("l", -1, i / count), ("r", 1, i / count + 0.5)):
            swing = max(0, phase % 1 * 2 - 1)
            along = length * (1 - phase % 1 * 4 if swing == 0 else smooth(swing) * 2 - 1)
            pose["f" + side] = (sign * feet[0] + way[0] * along, 0.16 * math.sin(math.pi * swing), -sign * feet[1] + way[1] * along)
            pose["p" + side] = (-way[1] * 28 * max(0, along / length), 0, 0)
        pose["hip"] = add(body["hip"], (0, -0.03 * math.cos(math.tau * 2 * i / count), 0))
        keys.append((0.6 * i / count, pose, even))
    clip(name, *keys, loop=True, start=STANCE | keys[0][1],
         events=[{"time": 0.024, "function": "BattleWalk", "number": 1}, {"time": 0.324, "function": "BattleWalk", "number": 0}])


step("BattleStepLeft", (-1, 0), 0.2, (0.24, 0.09), {"hip": (0, -0.11, 0), "turn": (4, 8, 2), "lean": (8, 0, 4), "head": (-6, -8, 0)})
step("BattleStepRight", (1, 0), 0.2, (0.24, 0.09), {"hip": (0, -0.11, 0), "turn": (4, 8, -2), "lean": (8, 0, -4), "head": (-6, -8, 0)})
step("BattleStepBack", (0, -1), 0.34, (0.11, 0), {"hip": (0, -0.09, 0.02), "turn": (2, 8, 0), "lean": (4, 0, 0), "head": (-4, -8, 0)})

# Attacks

clip("Punch1", (0, {}), (0.07, {"hl": (-0.02, 0, 0.14), "turn": (4, 5, 0)}),
     (0.14, {"hl": (0.2, 0.04, 0.34), "hr": (-0.1, 0.04, 0.13), "turn": (8, 42, 0), "head": (-8, -36, 0),
             "hip": (0, -0.1, 0.07), "fl": (-0.1, 0, 0.3)}, snap),
     (0.24, {}), (0.45, STANCE))
clip("Punch2", (0, {}), (0.1, {"hr": (0.08, -0.06, -0.05), "turn": (4, 40, 0), "head": (-6, -34, 0)}),
     (0.18, {"hr": (0.22, 0.05, 0.33), "hl": (-0.1, 0.02, 0.12), "turn": (10, -45, 0), "head": (-10, 40, 0),
             "hip": (0, -0.1, 0.1), "pr": (35, 0, 0), "fr": (0.12, 0.04, -0.1), "fl": (-0.1, 0, 0.26)}, snap),
     (0.29, {}), (0.55, STANCE))
clip("Punch3", (0, {}),
     (0.17, {"hip": (0, -0.26, 0), "lean": (34, 20, 0), "hr": (0.1, -0.3, 0.02), "er": (0.3, 0, -1),
             "turn": (10, 30, 0), "head": (-24, -20, 0)}),
     (0.29, {"hip": (0, 0.06, 0.12), "lean": (-16, -30, 0), "turn": (0, -30, 0), "hr": (-0.12, 0.36, 0.1),
             "hl": (0, -0.2, 0.1), "er": (0.4, -0.2, 1), "head": (-22, 20, 0), "fl": (-0.08, 0.06, 0.2),
             "fr": (0.1, 0.08, -0.04), "pl": (35, 0, 0), "pr": (45, 0, 0)}, snap),
     (0.45, {}), (0.8, STANCE))
clip("Kick1", (0, {}), (0.13, {"fr": (0.06, 0.4, 0.12), "hip": (-0.04, -0.03, 0.02), "turn": (-4, 0, 0)}),
     (0.21, {"fr": (0.02, 0.72, 0.7), "pr": (-80, 0, 0), "turn": (-26, -6, 0), "lean": (10, 0, 0),
             "hl": (0.16, -0.1, 0.18), "hr": (0.2, -0.22, -0.05), "hip": (-0.05, 0, 0.08)}, snap),
     (0.32, {}), (0.42, {"fr": (0.06, 0.35, 0.15), "pr": (0, 0, 0)}), (0.62, STANCE))
clip("Kick2", (0, {}), (0.16, {"turn": (6, 60, 0), "hl": (-0.1, 0, 0.2), "fr": (0.16, 0.05, -0.2), "head": (0, -50, 0)}),
     (0.3, {"turn": (0, -95, 34), "lean": (0, 20, -10), "head": (0, 60, 0), "fr": (0.1, 0.86, 0.66),
            "pr": (0, -90, 80), "hl": (0.24, 0.02, 0.1), "hr": (0.22, -0.25, -0.1), "hip": (-0.06, 0, 0.04),
            "pl": (0, -60, 0)}, snap),
     (0.42, {}), (0.58, {"turn": (4, -30, 6), "fr": (0.18, 0.2, 0.2), "pr": (0, 0, 0), "head": (0, 20, 0)}), (0.78, STANCE))
WOUND = {"hip": (0, -0.2, -0.08), "turn": (6, 62, 0), "lean": (4, 22, 0), "head": (-6, -66, 0),
         "fl": (-0.12, 0, 0.34), "fr": (0.16, 0, -0.3), "hr": (0.12, -0.16, -0.2), "er": (0.3, 0.2, -1),
         "hl": (0.06, 0.05, 0.34), "pr": (0, 70, 0)}
clip("ChargeHold", (0, {}), (0.25, {"hr": (0.13, -0.14, -0.21), "hip": (0.006, -0.205, -0.085)}),
     (0.5, WOUND), (0.75, {"hr": (0.11, -0.15, -0.22), "hip": (-0.006, -0.205, -0.085)}), (1, WOUND),
     loop=True, start=STANCE | WOUND)
clip("ChargeBlow", (0, {}), (0.12, {"hr": (0.12, -0.1, -0.24), "hip": (0, -0.24, -0.12)}),
     (0.22, {"hip": (0, -0.24, 0.3), "turn": (16, -52, 0), "lean": (14, -20, 0), "head": (-16, 60, 0),
             "hr": (0.3, 0.04, 0.26), "er": (0.6, -1, 0), "hl": (0.2, -0.2, -0.22), "el": (0.3, 0.2, -1),
             "fl": (-0.12, 0, 0.56), "fr": (0.14, 0.06, -0.18), "pr": (45, 0, 0)}, snap),
     (0.55, {"hip": (0, -0.26, 0.32)}), (1, STANCE), start=STANCE | WOUND)
clip("Trample", (0, {}),
     (0.2, {"fr": (0.08, 0.62, 0.2), "hip": (-0.05, 0, 0), "turn": (-8, 0, 0), "hl": (0.2, 0.05, 0.1),
            "hr": (0.2, 0.05, 0.1), "head": (20, 0, 0), "pr": (-15, 0, 0)}),
     (0.3, {"fr": (0.08, 0, 0.3), "hip": (0, -0.2, 0.14), "turn": (14, 0, 0), "lean": (26, 0, 0),
            "hl": (0.12, -0.28, -0.1), "hr": (0.1, -0.24, 0.12), "pr": (0, 0, 0)}, heavy),
     (0.5, {}), (0.8, STANCE))
clip("SpecialMove", (0, {}),
     (0.4, {"hip": (0, -0.3, 0), "turn": (10, 0, 0), "lean": (40, 0, 0), "head": (10, 0, 0), "hl": (-0.24, -0.1, 0.2),
            "hr": (-0.24, -0.04, 0.2), "fl": (-0.16, 0, 0.04), "fr": (0.16, 0, -0.04)}),
     (0.6, {}),
     (0.8, {"hip": (0, 0.36, 0.1), "turn": (-14, 0, 0), "lean": (-30, 0, 0), "head": (-14, 0, 0),
            "hl": (0.14, 0.35, -0.02), "hr": (0.14, 0.35, -0.02), "el": (1, 0, 0.3), "er": (1, 0, 0.3),
            "fl": (-0.1, 0.5, -0.2), "fr": (0.1, 0.36, -0.1), "pl": (60, 0, 0), "pr": (60, 0, 0)}, snap),
     (0.98, {}),
     (1.1, {"hip": (0, -0.4, 0.3), "turn": (24, 0, 0), "lean": (44, 0, 0), "head": (-40, 0, 0),
            "hl": (-0.05, -0.2, 0.32), "hr": (-0.05, -0.2, 0.32), "fl": (-0.2, 0, 0.5), "fr": (0.18, 0.02, 0),
            "pl": (0, 0, 0), "pr": (30, 0, 0)}, heavy),
     (1.5, {}), (1.9, STANCE))
clip("TeamAttack", (0, {}), (0.2, {"hip": (0, -0.2, -0.1), "hl": (0.08, -0.1, -0.14), "hr": (0.08, -0.1, -0.14),
                                   "el": (0.3, 0, -1), "er": (0.3, 0, -1), "turn": (8, 0, 0)}),
     (0.32, {"hip": (0, -0.14, 0.26), "turn": (20, 0, 0), "lean": (10, 0, 0), "hl": (-0.08, 0.03, 0.38),
             "hr": (-0.08, 0.03, 0.38), "el": (1, -0.3, 0), "er": (1, -0.3, 0), "fl": (-0.1, 0, 0.5), "head": (-24, 0, 0),
             "fr": (0.1, 0.05, -0.16), "pr": (45, 0, 0)}, snap),
     (0.65, {}), (1, STANCE))

# Guard and dodges

COVERED = {"hip": (0, -0.2, -0.02), "turn": (2, 0, 0), "lean": (16, 0, 0), "head": (14, 0, 0),
           "hl": (-0.2, 0.16, 0.17), "hr": (-0.2, 0.13, 0.2), "el": (0.5, -1, 0.5), "er": (0.5, -1, 0.5),
           "fl": (-0.15, 0, 0.14), "fr": (0.16, 0, -0.12)}
clip("Guard", (0, {}), (0.6, {"hip": (0, -0.21, -0.02)}), (1.2, COVERED), loop=True, start=STANCE | COVERED)
clip("GuardHit", (0, {}), (0.06, {"hip": (0, -0.24, -0.16), "lean": (4, 0, 0), "hl": (-0.2, 0.18, 0.1), "hr": (-0.2, 0.15, 0.12),
                                  "head": (22, 0, 0)}, snap), (0.16, {}), (0.38, COVERED), start=STANCE | COVERED)
clip("GuardHitAside", (0, {}),
     (0.06, {"hip": (-0.12, -0.22, -0.06), "turn": (2, -30, 0), "lean": (16, -34, -12), "head": (20, 34, 0), "hl": (-0.16, 0.1, 0.2),
             "hr": (-0.2, 0.2, 0.14), "fl": (-0.24, 0, 0.08)}, snap), (0.16, {}), (0.38, COVERED), start=STANCE | COVERED)
clip("GuardHitDown", (0, {}),
     (0.06, {"hip": (0, -0.38, -0.04), "lean": (34, 0, 0), "head": (30, 0, 0), "hl": (-0.18, 0.24, 0.12), "hr": (-0.18, 0.21, 0.15),
             "fl": (-0.2, 0, 0.16), "fr": (0.2, 0, -0.14)}, snap), (0.18, {}), (0.38, COVERED), start=STANCE | COVERED)
clip("GuardBreak", (0, {}),
     (0.12, {"hl": (0.3, 0.24, -0.02), "hr": (0.32, 0.16, -0.1), "el": (0.2, -1, -0.4), "er": (0.2, -1, -0.4), "turn": (-26, 0, 0),
             "lean": (-34, 0, 0), "head": (-24, 0, 0), "hip": (0, -0.05, -0.16), "fl": (-0.12, 0.12, 0.22), "pl": (-20, 0, 0)}, snap),
     (0.4, {"hip": (0.03, -0.1, -0.3), "fr": (0.18, 0, -0.5), "fl": (-0.14, 0, 0.02), "pl": (0, 0, 0)}),
     (0.75, {"turn": (8, 14, 0), "lean": (32, 0, 10), "hl": (0.1, -0.34, 0.1), "hr": (0.1, -0.34, 0.1), "head": (24, 0, 0),
             "hip": (0, -0.2, -0.24)}),
     (1, {}), (1.3, STANCE), start=STANCE | COVERED)
clip("AvoidFront", (0, {}),
     (0.12, {"hip": (0, -0.42, 0.1), "turn": (34, 0, 0), "lean": (50, 0, 0), "head": (-40, 0, 0), "hl": (0.06, -0.24, -0.2),
             "hr": (0.06, -0.24, -0.2), "el": (0.3, 1, 0), "er": (0.3, 1, 0), "fl": (-0.1, 0, 0.3), "fr": (0.12, 0.1, -0.34), "pr": (60, 0, 0)}, snap),
     (0.3, {"fl": (-0.1, 0.1, -0.3), "pl": (60, 0, 0), "fr": (0.12, 0, 0.34), "pr": (0, 0, 0)}), (0.5, STANCE))
clip("AvoidBack", (0, {}),
     (0.12, {"hip": (0, 0.08, -0.1), "turn": (16, 0, 0), "lean": (26, 0, 0), "head": (-26, 0, 0), "hl": (0.12, -0.05, 0.32),
             "hr": (0.12, -0.05, 0.32), "fl": (-0.1, 0.16, 0.26), "fr": (0.1, 0.24, 0.2), "pl": (-20, 0, 0), "pr": (-20, 0, 0)}, snap),
     (0.3, {"hip": (0, 0.02, -0.14)}),
     (0.36, {"hip": (0, -0.26, -0.1), "fl": (-0.12, 0, 0.2), "fr": (0.14, 0, -0.2), "pl": (0, 0, 0), "pr": (0, 0, 0)}), (0.55, STANCE))
for name, side in (("AvoidLeft", -1), ("AvoidRight", 1)):
    near_foot, far_foot = ("fl", "fr") if side < 0 else ("fr", "fl")
    near_hand, far_hand = ("hl", "hr") if side < 0 else ("hr", "hl")
    clip(name, (0, {}),
         (0.12, {"hip": (side * 0.16, -0.12, 0), "turn": (6, 0, -side * 34), "lean": (10, 0, -side * 22), "head": (0, 0, side * 34),
                 near_foot: (side * 0.42, 0.16, 0), far_foot: (-side * 0.16, 0.02, 0), near_hand: (0.26, 0.02, 0.12),
                 far_hand: (0.2, 0.16, 0.05)}, snap),
         (0.28, {near_foot: (side * 0.44, 0, 0.02), far_foot: (-side * 0.02, 0.2, 0), "hip": (side * 0.3, -0.2, 0)}), (0.5, STANCE))

# Grapples

REACHING = {"hl": (-0.02, 0.02, 0.37), "hr": (-0.02, 0.02, 0.37), "el": (1, -0.2, 0), "er": (1, -0.2, 0),
            "turn": (14, 0, 0), "lean": (14, 0, 0), "head": (-20, 0, 0), "hip": (0, -0.14, 0.16), "fl": (-0.14, 0, 0.4)}
clip("Grab", (0, {}), (0.14, {"hl": (0.24, 0.04, 0.12), "hr": (0.24, 0.04, 0.12), "turn": (0, 0, 0)}), (0.26, REACHING, snap), (0.34, {"hl": (-0.1, 0.02, 0.3), "hr": (-0.1, 0.02, 0.3)}),
     (0.6, {}))
clip("GrabMiss", (0, {}), (0.12, {"hl": (-0.2, 0.02, 0.26), "hr": (-0.2, -0.04, 0.28)}, snap),
     (0.34, {"turn": (30, 0, 0), "lean": (44, 0, 0), "hip": (0, -0.18, 0.3), "fr": (0.12, 0.02, 0.5), "pr": (0, 0, 0),
             "hl": (0.1, -0.3, 0.16), "hr": (0.1, -0.3, 0.16), "head": (10, 0, 0)}), (0.55, {}), (0.9, STANCE), start=STANCE | REACHING)
clip("Throw", (0, {}),
     (0.25, {"hip": (0, -0.24, 0.06), "hl": (-0.06, -0.12, 0.32), "hr": (-0.06, -0.12, 0.32), "lean": (26, 0, 0)}),
     (0.5, {"hip": (0, 0.02, 0), "turn": (-10, 0, 0), "lean": (-26, 0, 0), "hl": (-0.02, 0.38, 0.02), "hr": (-0.02, 0.38, 0.02),
            "el": (1, 0, 0.4), "er": (1, 0, 0.4), "head": (-20, 0, 0), "fl": (-0.16, 0, 0.1)}),
     (0.72, {}),
     (0.84, {"hip": (0, -0.26, 0.2), "turn": (24, 0, 0), "lean": (52, 0, 0), "hl": (0, -0.05, 0.37), "hr": (0, -0.05, 0.37),
             "head": (-30, 0, 0), "fr": (0.14, 0, 0.4), "pr": (0, 0, 0)}, heavy), (1.05, {}), (1.4, STANCE), start=STANCE | REACHING)
HELD = {"hip": (0, 0.16, 0), "turn": (-8, 0, 0), "lean": (-14, 0, 0), "head": (-26, 0, 0), "hl": (-0.16, 0.14, 0.14),
        "hr": (-0.16, 0.14, 0.14), "el": (1, -0.3, 0.3), "er": (1, -0.3, 0.3), "fl": (-0.08, 0.22, 0.06), "fr": (0.1, 0.16, -0.12),
        "pl": (50, 0, 0), "pr": (50, 0, 0)}
clip("Grabbed", (0, {}), (0.2, {"fl": (-0.08, 0.2, -0.16), "fr": (0.1, 0.3, 0.14), "lean": (-14, 8, 0)}), (0.4, HELD),
     (0.6, {"fl": (-0.12, 0.3, 0.16), "fr": (0.1, 0.18, -0.16), "lean": (-14, -8, 0)}), (0.8, HELD), loop=True, start=STANCE | HELD)
LYING = {"hip": (0, -0.715, 0), "turn": (-88, 0, 0), "lean": (0, 0, 0), "head": (6, 0, 0), "fl": (-0.13, 0, 0.66), "fr": (0.14, 0, 0.62),
         "pl": (-76, -14, 0), "pr": (-76, 14, 0), "hl": (0.25, -0.26, -0.04), "hr": (0.3, -0.14, -0.04), "el": (0.3, 0.3, -0.4), "er": (0.3, 0.3, -0.4)}
clip("Thrown", (0, {}), (0.18, {"turn": (-60, 0, 20), "hip": (0, 0.3, -0.1), "fl": (-0.1, 0.85, 0.46), "fr": (0.1, 1, 0.36),
                                "hl": (0.26, 0.24, 0), "hr": (0.26, 0.24, 0), "pl": (-40, 0, 0), "pr": (-40, 0, 0)}, snap),
     (0.42, {"turn": (-110, 0, 0), "hip": (0, 0.1, -0.3), "fl": (-0.1, 0.9, 0.3), "fr": (0.12, 0.95, 0.2)}),
     (0.54, LYING | {"fl": (-0.13, 0.24, 0.6), "fr": (0.14, 0.3, 0.56)}, heavy), (0.75, LYING), start=STANCE | HELD)
clip("ThrowTech", (0, {}), (0.1, {"hl": (-0.05, 0, 0.14), "hr": (-0.05, 0, 0.14), "hip": (0, -0.14, 0), "turn": (0, 0, 0)}),
     (0.2, {"hl": (0.1, 0.06, 0.38), "hr": (0.1, 0.06, 0.38), "el": (1, -0.4, 0), "er": (1, -0.4, 0), "lean": (-4, 0, 0), "hip": (0, -0.1, -0.1),
            "fr": (0.14, 0, -0.36)}, snap), (0.38, {}), (0.65, STANCE))

# Being hit

clip("FlinchLight", (0, {}), (0.06, {"head": (-20, 26, -10), "lean": (-12, -18, 0), "hip": (0, -0.06, -0.06), "hl": (0.06, -0.08, 0.2),
                                     "hr": (0.06, -0.12, 0.12)}, snap), (0.16, {}), (0.4, STANCE))
clip("FlinchHeavy", (0, {}),
     (0.08, {"hip": (0, -0.16, -0.22), "turn": (24, 0, 0), "lean": (52, 0, 0), "head": (26, 0, 0), "hl": (-0.14, -0.24, 0.14),
             "hr": (-0.14, -0.22, 0.16), "fl": (-0.12, 0, 0.06), "fr": (0.14, 0.04, -0.4), "pr": (30, 0, 0)}, snap),
     (0.34, {"hip": (0, -0.2, -0.26)}), (0.8, STANCE))
FLYING = {"hip": (0, 0, -0.1), "turn": (-64, 0, 0), "lean": (34, 0, 0), "head": (30, 0, 0), "hl": (0.06, 0.02, 0.37), "hr": (0.08, 0.06, 0.36),
          "el": (1, 0, 0), "er": (1, 0, 0), "fl": (-0.1, 0.64, 0.64), "fr": (0.12, 0.48, 0.66), "pl": (-40, 0, 0), "pr": (-40, 0, 0)}
clip("BlownAway", (0, {}), (0.07, {"hip": (0, -0.08, -0.1), "turn": (10, 0, 0), "lean": (44, 0, 0), "hl": (-0.05, -0.1, 0.34), "hr": (-0.05, -0.1, 0.34)}, snap),
     (0.3, FLYING), (0.4, {}))
clip("BlownAwayLoop", (0, {}), (0.15, {"fl": (-0.12, 0.56, 0.66), "fr": (0.12, 0.56, 0.64), "hl": (0.1, 0.08, 0.35)}), (0.3, FLYING), loop=True, start=STANCE | FLYING)
clip("BlownAwayEnd", (0, {}), (0.1, LYING | {"fl": (-0.13, 0.36, 0.56), "fr": (0.14, 0.3, 0.58), "hip": (0, -0.715, 0)}, heavy),
     (0.22, LYING | {"hip": (0, -0.6, 0), "turn": (-78, 0, 0), "fl": (-0.13, 0.1, 0.64)}), (0.34, LYING), (0.55, {}), start=STANCE | FLYING)
clip("Launched", (0, {}), (0.08, {"head": (-46, 0, 0), "lean": (-30, 0, 0), "hip": (0, 0.06, 0)}, snap),
     (0.3, {"hip": (0, 0.3, -0.05), "turn": (-40, 0, 0), "lean": (-44, 0, 0), "hl": (0.2, 0.3, 0), "hr": (0.2, 0.3, 0), "el": (1, 0, 0), "er": (1, 0, 0),
            "fl": (-0.12, 0.46, 0.2), "fr": (0.12, 0.36, 0.3), "pl": (40, 0, 0), "pr": (40, 0, 0)}),
     (0.6, {"turn": (-70, 0, 0), "hip": (0, 0.1, -0.1), "fl": (-0.12, 0.66, 0.5), "fr": (0.12, 0.7, 0.46)}))
clip("FallDown", (0, {}), (0.16, {"hip": (0, -0.3, -0.1), "turn": (-20, 0, 10), "lean": (20, 0, 0), "hl": (0.26, -0.1, 0.1), "hr": (0.26, -0.1, 0.1), "head": (10, 0, 0)}),
     (0.34, LYING | {"turn": (-70, 0, 0), "lean": (30, 0, 0)}, heavy), (0.44, LYING), (0.6, {}))
clip("DownLoop", (0, {}), (0.8, {"lean": (3, 0, 0), "head": (9, 6, 0)}), (1.6, LYING), loop=True, start=STANCE | LYING)
clip("GetUp", (0, {}),
     (0.25, {"turn": (-30, 0, 0), "hip": (0, -0.68, 0), "lean": (34, 0, 0), "fl": (-0.13, 0, 0.46), "fr": (0.14, 0, 0.3), "pl": (0, 0, 0), "pr": (0, 0, 0),
             "hl": (0.18, -0.32, -0.12), "hr": (0.18, -0.32, -0.12)}),
     (0.55, {"turn": (20, 0, 0), "hip": (0, -0.42, 0.16), "lean": (44, 0, 0), "head": (-20, 0, 0), "fl": (-0.12, 0, 0.34), "fr": (0.13, 0.05, -0.05), "pr": (50, 0, 0),
             "hl": (0, -0.2, 0.24), "hr": (0.05, -0.36, 0.05)}),
     (0.95, STANCE), start=STANCE | LYING)

# Moods

DIZZY = {"hip": (0.04, -0.12, 0), "turn": (0, 0, -6), "lean": (20, 0, 10), "head": (26, 0, 16), "hl": (0.05, -0.37, 0.08), "hr": (0.05, -0.37, 0.08),
         "fl": (-0.13, 0, 0.08), "fr": (0.13, 0, -0.04), "el": (0.4, -0.4, -1), "er": (0.4, -0.4, -1)}
clip("Swoon", (0, {}), (0.5, {"hip": (0, -0.13, 0.05), "lean": (28, 0, 0), "head": (34, 10, 0), "turn": (0, 0, 0)}),
     (1, {"hip": (-0.05, -0.12, 0), "turn": (0, 0, 6), "lean": (18, 0, -10), "head": (24, 0, -18)}),
     (1.5, {"hip": (0, -0.1, -0.06), "lean": (6, 0, 0), "head": (4, -10, 0), "turn": (0, 0, 0)}), (2, DIZZY), loop=True, start=STANCE | DIZZY)
clip("Rage", (0, {}),
     (0.4, {"hip": (0, -0.26, 0), "turn": (10, 0, 0), "lean": (44, 0, 0), "head": (20, 0, 0), "hl": (-0.1, -0.1, 0.22), "hr": (-0.1, -0.1, 0.22),
            "fl": (-0.2, 0, 0.04), "fr": (0.2, 0, -0.04)}),
     (0.55, {"hip": (0, -0.16, 0), "turn": (-4, 0, 0), "lean": (-34, 0, 0), "head": (-30, 0, 0), "hl": (0.26, -0.22, 0), "hr": (0.26, -0.22, 0),
             "el": (1, 0.3, -0.4), "er": (1, 0.3, -0.4)}, snap),
     (0.8, {"lean": (-30, 4, 0)}), (1.05, {"lean": (-34, -4, 0)}), (1.2, {}), (1.5, STANCE))
clip("Taunt", (0, {}),
     (0.25, REST | {"turn": (0, 20, 0), "lean": (-8, 0, 0), "head": (-6, -20, 8), "hr": (0.02, 0.02, 0.36), "er": (0.4, -1, 0), "hl": (0.08, -0.25, 0.03),
                    "el": (1, 0.2, -0.6), "fr": (0.16, 0, -0.04), "pr": (0, 30, 0)}),
     (0.42, {"hr": (0.02, 0.16, 0.2)}), (0.58, {"hr": (0.02, 0.02, 0.36)}), (0.74, {"hr": (0.02, 0.16, 0.2)}), (0.9, {"hr": (0.02, 0.02, 0.36)}),
     (1.05, {}), (1.3, STANCE))
clip("Cheer", (0, {}), (0.3, REST | {"hip": (0, -0.16, 0), "lean": (16, 0, 0), "hr": (0, -0.12, 0.16), "hl": (0.08, -0.25, 0.03), "el": (1, 0.2, -0.6)}),
     (0.45, {"hip": (0, 0, 0), "lean": (-10, 0, 0), "head": (-12, 0, 0), "hr": (0.02, 0.38, 0.03), "er": (1, 0, 0.4)}, snap), (1.6, {}))

# Death, revival and change of characters

# Dead fighters end in the same pose as those who were knocked down.
clip("Dead", (0, {}), (0.12, {"lean": (-14, 0, 0), "head": (-20, 0, 0), "hl": (0.1, -0.3, 0.1), "hr": (0.1, -0.3, 0.1)}, snap),
     (0.45, {"hip": (0, -0.14, -0.06), "turn": (0, 10, 0), "lean": (20, 10, 8), "head": (24, 0, 0), "hl": (0.06, -0.37, 0.06), "hr": (-0.14, -0.12, 0.2)}),
     (0.8, {"hip": (0, -0.08, -0.06), "turn": (-10, 0, 0), "lean": (-20, 0, 0), "head": (-26, 0, 0), "hr": (-0.02, 0.3, 0.24), "er": (1, 0, 0.2)}),
     (1.2, LYING | {"hip": (0, -0.68, -0.1)}, heavy), (1.3, LYING), (1.5, {}))
clip("DeadLoop", (0, {}), (1, {}), loop=True, start=STANCE | LYING)
clip("Revival", (0, {}),
     (0.5, {"turn": (-20, 0, 0), "hip": (0, 0.1, 0), "lean": (-34, 0, 0), "head": (-20, 0, 0), "fl": (-0.1, 0.4, 0.2), "fr": (0.1, 0.3, 0.1),
            "pl": (50, 0, 0), "pr": (50, 0, 0), "hl": (0.3, -0.1, -0.06), "hr": (0.3, -0.1, -0.06)}),
     (0.8, REST | {"lean": (-20, 0, 0), "head": (-24, 0, 0), "hl": (0.32, 0.12, 0.05), "hr": (0.32, 0.12, 0.05), "hip": (0, 0, 0)}), (1.1, {}), (1.4, STANCE),
     start=STANCE | LYING)
clip("PhaseChange", (0, {}),
     (0.5, {"hip": (0, -0.4, 0), "turn": (10, 0, 0), "lean": (56, 0, 0), "head": (30, 0, 0), "hl": (-0.26, 0, 0.18), "hr": (-0.26, 0.04, 0.16), "fl": (-0.1, 0, 0.24),
            "fr": (0.12, 0.04, -0.2), "pr": (60, 0, 0)}),
     (0.9, {}),
     (1.05, {"hip": (0, -0.04, 0), "turn": (-6, 0, 0), "lean": (-26, 0, 0), "head": (-34, 0, 0), "hl": (0.3, 0.24, 0), "hr": (0.3, 0.24, 0), "el": (1, -0.5, 0),
             "er": (1, -0.5, 0), "fl": (-0.24, 0, 0.04), "fr": (0.24, 0, -0.04), "pr": (0, 20, 0)}, snap),
     (1.5, {}), (1.8, STANCE))
clip("ChangeIn", (0, {}), (0.16, {"hip": (0, -0.44, 0), "turn": (14, 0, 0), "lean": (40, 0, 0), "head": (-30, 0, 0), "hr": (0, -0.36, 0.08), "hl": (0.26, 0.04, -0.16),
                                  "el": (1, 0.4, 0), "fl": (-0.16, 0, 0.24), "fr": (0.16, 0.04, -0.2), "pl": (0, 0, 0), "pr": (60, 0, 0)}, heavy),
     (0.36, {}), (0.7, STANCE),
     start=REST | {"hip": (0, 0.5, 0), "turn": (10, 0, 0), "hl": (0.26, 0.2, 0), "hr": (0.26, 0.2, 0), "fl": (-0.1, 0.7, -0.1), "fr": (0.1, 0.56, 0), "pl": (40, 0, 0), "pr": (40, 0, 0)})
clip("ChangeOut", (0, {}), (0.18, {"hip": (0, -0.28, 0), "lean": (26, 0, 0), "turn": (6, 0, 0), "hl": (0.1, -0.3, -0.16), "hr": (0.1, -0.3, -0.16)}),
     (0.4, {"hip": (0, 0.6, -0.1), "lean": (-10, 0, 0), "turn": (-6, 90, 0), "hl": (0.16, 0.33, 0), "hr": (0.16, 0.33, 0), "el": (1, 0, 0), "er": (1, 0, 0),
            "fl": (-0.08, 0.6, -0.1), "fr": (0.08, 0.74, 0), "pl": (60, 90, 0), "pr": (60, 90, 0)}, snap), (0.5, {}))

# Pedestrians who stand in the street

def at_ease(name, *keys, pose):
    clip(name, (0, {}), *keys, loop=True, start=REST | pose)


EXPLAINING = {"hip": (0.02, -0.01, 0), "hr": (0, -0.16, 0.27), "er": (0.6, -1, -0.3), "hl": (0.08, -0.36, 0.06), "head": (-4, 6, 0)}
at_ease("Talk", (0.7, {"hr": (0.12, -0.1, 0.26), "head": (0, -4, 3), "lean": (2, 4, 0)}), (1.3, {"hr": (0, -0.14, 0.28), "head": (8, 0, 0)}),
        (1.9, {"hr": (0.05, -0.08, 0.25), "hl": (0.04, -0.18, 0.26), "el": (0.6, -1, -0.3), "head": (-6, 0, -3)}),
        (2.7, {"hr": (0.14, -0.14, 0.24), "hl": (0.14, -0.16, 0.24), "lean": (4, -4, 0), "head": (2, 4, 0)}),
        (3.4, {"hl": (0.08, -0.34, 0.08), "el": (0.5, -0.6, -1)}), (4.2, REST | EXPLAINING), pose=EXPLAINING)
FOLDED = {"hip": (-0.025, -0.015, 0), "hl": (-0.2, -0.2, 0.15), "hr": (-0.2, -0.155, 0.18), "el": (0.8, -0.8, 0), "er": (0.8, -0.8, 0),
          "fr": (0.13, 0, 0.06), "pr": (0, 18, 0), "head": (0, 4, 4)}
at_ease("Listen", (0.8, {"head": (10, 4, 4)}), (1.2, {"head": (0, 4, 4)}), (1.6, {"head": (8, 4, 4)}), (2.1, {"head": (-2, 0, 0), "lean": (-2, 0, 0)}),
        (3.4, {"hip": (0.015, -0.012, 0), "head": (2, -4, -3)}), (4.6, REST | FOLDED), pose=FOLDED)
CURIOUS = {"hip": (0, -0.01, -0.03), "turn": (5, 0, 0), "lean": (12, 0, 0), "hr": (-0.13, 0.02, 0.17), "er": (0.5, -1, 0.2), "hl": (-0.16, -0.21, 0.16),
           "el": (0.8, -0.8, 0), "head": (6, 14, 0)}
at_ease("Look", (1.3, {"head": (10, 10, 4)}), (2.1, {"head": (6, -16, 0), "lean": (12, -6, 0)}), (3.4, {"head": (12, -12, -4)}),
        (4.2, {"head": (-6, 0, 0), "lean": (4, 0, 0)}), (5, {}), (5.8, REST | CURIOUS), pose=CURIOUS)
TYPING = {"hip": (0.02, -0.012, 0), "hr": (-0.09, -0.1, 0.24), "er": (0.5, -1, -0.2), "hl": (0.07, -0.37, 0.03), "head": (24, 6, 0), "lean": (4, 0, 0)}
at_ease("Phone", (0.5, {"hr": (-0.085, -0.095, 0.24)}), (0.9, {"hr": (-0.09, -0.1, 0.24)}), (2.2, {"hip": (-0.01, -0.01, 0)}),
        (2.8, {"head": (0, -14, 0), "lean": (0, 0, 0)}), (3.6, {"head": (0, 16, 0)}), (4.3, {"head": (24, 6, 0), "lean": (4, 0, 0)}),
        (5.4, REST | TYPING), pose=TYPING)
SEATED = {"hip": (0, -0.26, -0.04), "turn": (-4, 0, 0), "lean": (6, 0, 0), "fl": (-0.11, 0, 0.36), "fr": (0.11, 0, 0.38), "hl": (-0.02, -0.27, 0.24),
          "hr": (-0.02, -0.27, 0.25), "el": (0.8, -0.5, -0.6), "er": (0.8, -0.5, -0.6), "head": (0, 0, 0)}
at_ease("Sit", (1.6, {"head": (-4, 18, 0), "lean": (5, 3, 0)}), (3, {"head": (-2, 14, 3)}), (4.2, {"head": (4, -16, 0), "lean": (8, -2, 0)}),
        (6, REST | SEATED), pose=SEATED)

# Reading a book, and handing over an object. Both hands hold it, but it is attached to the right one.
READING = {"hip": (0.02, -0.012, 0), "hr": (-0.08, -0.01, 0.25), "hl": (-0.09, -0.02, 0.25), "er": (0.8, -1, -0.2), "el": (0.8, -1, -0.2), "head": (17, 0, 3)}
at_ease("Read", (1.4, {"head": (17, 6, 3)}), (1.7, {"head": (19, -5, 3)}), (3, {"head": (20, 5, 3)}), (3.3, {"head": (20, -5, 3)}), (4.6, REST | READING), pose=READING)
GIVING = {"hr": (-0.08, 0.07, 0.31), "hl": (-0.09, 0.06, 0.31), "er": (0.6, -1, 0), "el": (0.6, -1, 0), "lean": (8, 0, 0), "head": (-5, 0, 0)}
at_ease("Give", (1, {"hr": (-0.08, 0.085, 0.32), "hl": (-0.09, 0.075, 0.32)}), (2.2, REST | GIVING), pose=GIVING)

# Talks: each has a beginning (_st), a loop (_lp) and an end (_ed)

EASY = {"hip": (0.02, -0.012, 0), "hl": (0.02, -0.28, 0.1), "el": (1, 0, -0.8), "hr": (0.07, -0.37, 0.04), "fr": (0.12, 0, 0.05), "pr": (0, 15, 0), "head": (0, 0, 3)}
clip("HomeIdle_st", (0, {}), (0.7, EASY), start=REST)
at_ease("HomeIdle_lp", (1.1, {"lean": (1.6, 0, 0), "head": (2, 5, 3)}), (2.4, {"hip": (0, -0.015, 0), "lean": (0, 0, 0), "head": (0, 2, 0)}),
        (3.3, {"lean": (1.6, 0, 0), "head": (-2, -4, 2)}), (4.4, REST | EASY), pose=EASY)


def talk(name, pose, *keys, rest=REST | EASY):
    clip(name + "_st", (0, {}), (0.45, REST | pose), start=rest)
    at_ease(name + "_lp", *keys, (keys[-1][0] + 0.6, REST | pose), pose=pose)
    clip(name + "_ed", (0, {}), (0.5, rest), start=REST | pose)


talk("HomeTalk01", EXPLAINING, (0.6, {"hr": (0.1, -0.12, 0.26), "head": (2, -2, 2)}), (1.2, {"hr": (0.02, -0.1, 0.28), "head": (7, 0, 0)}),
     (1.8, {"hr": (0.12, -0.16, 0.24), "head": (-3, 4, 0)}))
LAUGHING = {"hip": (0, -0.02, 0), "lean": (-7, 0, 0), "head": (-12, 0, 3), "hr": (-0.16, -0.2, 0.16), "er": (0.8, -0.8, 0), "hl": (0.06, -0.34, 0.02)}
talk("HomeLaugh01", LAUGHING, (0.18, {"lean": (-3, 0, 0), "head": (-6, 0, 3)}), (0.36, {"lean": (-7, 0, 0), "head": (-12, 0, 3)}),
     (0.54, {"lean": (-3, 0, 0), "head": (-6, 0, 3)}), (0.72, {"lean": (-7, 0, 0), "head": (-12, 0, 3)}), (1.1, {"lean": (8, 0, 0), "head": (10, 0, 0)}))
PROUD = FOLDED | {"lean": (-4, 0, 0), "head": (-6, 0, 0)}
talk("HomeProud01", PROUD, (0.5, {"head": (6, 0, 0)}), (0.9, {"head": (-7, 0, 0)}), (1.8, {"head": (-6, 8, 0)}))
SHY = {"hip": (-0.02, -0.012, 0), "lean": (4, -5, 0), "head": (10, -12, 5), "hr": (0.02, 0.26, -0.04), "er": (1, 0.2, 0.2), "hl": (0.06, -0.37, 0.05)}
talk("HomeShy01", SHY, (0.3, {"hr": (0.04, 0.25, -0.03)}), (0.6, {"hr": (0.02, 0.26, -0.04)}), (0.9, {"hr": (0.04, 0.25, -0.03)}), (1.5, {"head": (12, -4, 5)}))
STARTLED = {"hip": (0, -0.02, -0.04), "lean": (-10, 0, 0), "head": (-4, 0, 0), "hl": (0.08, -0.02, 0.2), "hr": (0.08, -0.02, 0.2), "el": (0.8, -0.8, 0),
            "er": (0.8, -0.8, 0), "fr": (0.1, 0, -0.1)}
talk("HomeStartle01", STARTLED, (0.5, {"hl": (0.1, -0.06, 0.2), "hr": (0.1, -0.06, 0.2), "head": (0, 5, 0)}), (1.2, {"head": (0, -5, 0)}))
FIRED_UP = {"hip": (0, -0.03, 0), "lean": (4, 8, 0), "head": (-8, 0, 0), "hr": (0.02, 0.12, 0.22), "er": (0.8, -0.8, 0), "hl": (0.1, -0.28, 0.06), "el": (1, -0.2, -0.6)}
talk("HomeFist01", FIRED_UP, (0.25, {"hr": (0.02, 0.02, 0.22), "hip": (0, -0.05, 0)}), (0.45, {"hr": (0.02, 0.14, 0.22), "hip": (0, -0.02, 0)}), (1.2, {"head": (-4, 0, 0)}))

# Gestures of speakers in stories, which begin and end in the rest pose


def gesture(name, *keys, end):
    clip(name, (0, {}), *keys, (end, REST), start=REST)


OPEN = {"el": (0.6, -1, -0.3), "er": (0.6, -1, -0.3)}
gesture("Nod", (0.25, {"head": (15, 0, 0)}), (0.45, {"head": (-2, 0, 0)}), (0.68, {"head": (12, 0, 0)}), end=1)
gesture("Shake", (0.2, {"head": (4, 20, 0)}), (0.48, {"head": (4, -20, 0)}), (0.76, {"head": (4, 16, 0)}), end=1.1)
gesture("Shrug", (0.35, OPEN | {"hl": (0.2, -0.2, 0.18), "hr": (0.2, -0.2, 0.18), "head": (0, 0, 9), "lean": (-4, 0, 0)}), (1.1, {"head": (4, 0, 11)}), end=1.6)
gesture("Point", (0.3, {"hr": (0.02, -0.01, 0.36), "er": (0.8, -1, 0), "lean": (7, 10, 0), "fl": (-0.1, 0, 0.1)}), (1.1, {"hr": (0.03, 0.01, 0.36)}), end=1.6)
gesture("Wonder", (0.45, {"hr": (-0.11, 0.05, 0.2), "er": (0.5, -1, 0.2), "hl": (-0.16, -0.21, 0.16), "el": (0.8, -0.8, 0), "head": (-6, 6, 9)}),
        (1.9, {"head": (-8, -4, 10)}), end=2.5)
gesture("Startle", (0.14, OPEN | {"hip": (0, 0.01, -0.03), "lean": (-10, 0, 0), "head": (-6, 0, 0), "hl": (0.12, -0.06, 0.2), "hr": (0.12, -0.04, 0.2)}),
        (0.8, {"hip": (0, -0.02, -0.03), "lean": (-6, 0, 0)}), end=1.4)
gesture("Bow", (0.5, {"lean": (36, 0, 0), "head": (12, 0, 0), "hl": (-0.01, -0.37, 0.08), "hr": (-0.01, -0.37, 0.08), "hip": (0, -0.01, -0.05)}), (1.0, {}), end=1.6)
WAVING = {"er": (1, -0.6, 0), "head": (0, 0, 5)}
gesture("Wave", (0.3, WAVING | {"hr": (0.2, 0.17, 0.14)}), (0.5, {"hr": (0.08, 0.2, 0.14)}), (0.7, {"hr": (0.2, 0.17, 0.14)}), (0.9, {"hr": (0.08, 0.2, 0.14)}),
        (1.1, {"hr": (0.2, 0.17, 0.14)}), end=1.6)
gesture("Eager", (0.25, {"hr": (-0.04, -0.02, 0.22), "er": (0.6, -1, 0), "hl": (0.04, -0.2, 0.18), "el": (0.6, -1, -0.3), "lean": (8, 0, 0), "head": (-8, 0, 0)}),
        (0.5, {"hr": (-0.03, -0.08, 0.2)}), (0.9, {"hr": (-0.04, -0.02, 0.22)}), end=1.5)
gesture("Explain", (0.35, OPEN | {"hr": (0.04, -0.14, 0.27), "head": (-3, 5, 0)}), (0.8, {"hr": (0.13, -0.12, 0.24), "head": (4, 0, 3)}),
        (1.3, {"hr": (0.05, -0.17, 0.26), "head": (-2, -3, 0)}), end=1.9)

# The party on the home screen: idle motions, and talking to the player


def at_home(name, pose, *keys): talk(name, pose, *keys, rest=REST)


HELLO = WAVING | {"hr": (0.17, 0.2, 0.14), "lean": (0, 0, -3)}
at_home("HomeHello", HELLO, (0.22, {"hr": (0.06, 0.22, 0.15)}), (0.44, {"hr": (0.17, 0.2, 0.14)}), (0.66, {"hr": (0.06, 0.22, 0.15)}),
        (0.88, {"hr": (0.17, 0.2, 0.14)}), (1.6, {"head": (-2, 3, 6)}))
POLITE = {"hl": (-0.1, -0.3, 0.16), "hr": (-0.1, -0.31, 0.18), "el": (0.9, -0.3, -0.5), "er": (0.9, -0.3, -0.5)}
at_home("HomeBow", POLITE | {"lean": (20, 0, 0), "head": (8, 0, 0)}, (0.35, {}), (0.9, {"lean": (2, 0, 0), "head": (0, 0, 5)}), (1.9, {"head": (3, 0, 6)}),
        (2.1, {"lean": (4, 0, 0)}))
at_home("HomeTell", EXPLAINING, (0.6, {"hr": (0.1, -0.12, 0.26), "head": (2, -2, 2)}), (1.2, {"hr": (0.02, -0.1, 0.28), "head": (7, 0, 0)}),
        (1.9, {"hr": (0.12, -0.16, 0.24), "head": (-3, 4, 3)}))
at_home("HomeThink", {"hr": (-0.11, 0.05, 0.2), "er": (0.5, -1, 0.2), "hl": (-0.16, -0.21, 0.16), "el": (0.8, -0.8, 0), "head": (-7, 7, 9)},
        (1, {"head": (-9, -3, 10)}), (1.9, {"head": (2, 0, 4)}))
at_home("HomeFire", FIRED_UP, (0.25, {"hr": (0.02, 0.02, 0.22), "hip": (0, -0.05, 0)}), (0.45, {"hr": (0.02, 0.14, 0.22), "hip": (0, -0.02, 0)}),
        (1.2, {"head": (-4, 0, 0), "lean": (0, 4, 0)}), (1.5, {}))
at_home("HomeLaugh", LAUGHING, (0.18, {"lean": (-3, 0, 0), "head": (-6, 0, 3)}), (0.36, {"lean": (-7, 0, 0), "head": (-12, 0, 3)}),
        (0.54, {"lean": (-3, 0, 0), "head": (-6, 0, 3)}), (0.72, {"lean": (-7, 0, 0), "head": (-12, 0, 3)}), (1.3, {"lean": (2, 0, 0), "head": (0, 0, 3)}))
at_home("HomeGiggle", {"hr": (-0.16, 0.08, 0.19), "er": (0.6, -1, 0), "hl": (-0.12, -0.26, 0.14), "el": (0.8, -0.6, 0), "lean": (5, 0, 0), "head": (6, 0, 7)},
        (0.2, {"lean": (7, 0, 0)}), (0.4, {"lean": (5, 0, 0)}), (0.6, {"lean": (7, 0, 0)}), (0.8, {"lean": (5, 0, 0)}), (1.7, {"head": (2, 0, 9)}))
at_home("HomeFold", FOLDED | {"head": (0, 14, 2)}, (0.8, {"head": (3, 18, 2)}), (1.5, {"head": (0, -2, 0)}), (2, {"head": (4, 0, 0)}))
at_home("HomeShy", SHY, (0.3, {"hr": (0.04, 0.25, -0.03)}), (0.6, {"hr": (0.02, 0.26, -0.04)}), (0.9, {"hr": (0.04, 0.25, -0.03)}), (1.7, {"head": (12, -4, 5)}))

gesture("HomeWaitSky", (0.7, {"hr": (-0.04, 0.2, 0.16), "er": (1, 0, 0.2), "head": (-14, 10, 0), "lean": (-4, 6, 0)}), (1.7, {"head": (-16, -12, 0), "lean": (-4, -6, 0)}),
        (2.6, {"head": (-10, 0, 4)}), end=3.5)
BREATH = {"hl": (-0.1, 0.05, 0.2), "hr": (-0.1, 0.05, 0.2), "el": (0.7, -1, 0), "er": (0.7, -1, 0), "head": (10, 0, 0), "lean": (7, 0, 0)}
gesture("HomeWaitWarm", (0.6, BREATH), (1.5, {"lean": (10, 0, 0)}), (1.7, {"hl": (-0.1, -0.05, 0.2), "hr": (-0.1, -0.01, 0.2), "head": (4, 0, 0), "lean": (4, 0, 0)}),
        (1.9, {"hl": (-0.1, -0.01, 0.2), "hr": (-0.1, -0.05, 0.2)}), (2.1, {"hl": (-0.1, -0.05, 0.2), "hr": (-0.1, -0.01, 0.2)}),
        (2.3, {"hl": (-0.1, -0.01, 0.2), "hr": (-0.1, -0.05, 0.2)}), end=3.1)
gesture("HomeWaitFists", (0.5, OPEN | {"hl": (-0.16, -0.1, 0.22), "hr": (0.12, -0.06, 0.14), "lean": (4, -8, 0)}), (0.66, {"hr": (-0.14, -0.1, 0.2), "lean": (6, 8, 0)}, snap),
        (1.2, {}), (1.6, {"hl": (0.02, -0.2, 0.1), "hr": (0.02, -0.2, 0.1), "head": (-4, 0, 14), "lean": (0, 0, 0)}), (2.2, {"head": (-4, 0, -14)}), end=3)
gesture("HomeWaitHair", (0.7, {"hl": (-0.01, 0.17, 0.06), "el": (1, -0.3, 0.2), "head": (4, -6, -9)}), (1.1, {"hl": (0.01, 0.15, 0.0)}),
        (1.8, POLITE | {"head": (0, 4, 4)}), (3, {"head": (2, -4, 5)}), end=3.8)
gesture("HomeWaitAside", (0.7, FOLDED | {"head": (0, 4, 0)}), (1.5, {"head": (-2, 26, 2), "lean": (0, 6, 0)}), (2.7, {"head": (2, 24, 3)}), (3.2, {"head": (0, 0, 0), "lean": (0, 0, 0)}), end=4)

# The party menu: the pose of a selected fighter, and the motion that shows that the fighter is ready

at_home("PartyFists", STANCE | {"turn": (4, 24, 0), "head": (-6, -22, 0)}, (0.5, {"hip": (0, -0.1, 0.01), "hl": (-0.03, 0.01, 0.25), "hr": (-0.06, -0.02, 0.18)}),
        (1, {"hip": (0, -0.07, 0), "hl": (-0.04, 0.03, 0.25), "hr": (-0.07, 0, 0.18)}), (1.5, {"hip": (0, -0.1, 0.01), "hl": (-0.03, 0.01, 0.25)}))
gesture("PartyStrike", (0.25, STANCE | {"hr": (0.08, -0.06, -0.05), "turn": (4, 30, 0), "head": (-6, -26, 0)}),
        (0.36, {"hr": (0.2, 0.05, 0.33), "hl": (-0.1, 0.02, 0.12), "turn": (8, -30, 0), "head": (-10, 28, 0)}, snap), (0.8, {}), end=1.4)
SHIELD = {"hip": (0, -0.06, 0), "fl": (-0.15, 0, 0.06), "fr": (0.15, 0, -0.04), "pl": (0, -15, 0), "pr": (0, 15, 0), "lean": (4, 0, 0), "head": (-4, 0, 0),
          "hl": (-0.15, 0.07, 0.24), "hr": (-0.15, 0, 0.28), "el": (0.8, -0.6, 0), "er": (0.8, -0.6, 0)}
at_home("PartyShield", SHIELD, (0.8, {"hip": (0, -0.08, 0), "lean": (6, 0, 0)}), (1.6, {"hip": (0, -0.06, 0), "lean": (4, 0, 0)}))
gesture("PartyVow", (0.3, {"hr": (-0.15, -0.1, 0.16), "er": (0.8, -0.8, 0), "head": (-6, 0, 0)}), (0.4, {"lean": (-4, 0, 0)}, snap), (0.8, {"head": (10, 0, 0)}),
        (1.1, {"head": (-4, 0, 0)}), end=1.7)
JOY = {"hr": (0.1, 0.3, 0.06), "er": (1, -0.2, 0.3), "hl": (0.02, -0.24, 0.08), "el": (1, 0.2, -0.4), "lean": (-3, 0, -5), "head": (-4, 0, 7), "fl": (-0.1, 0, 0.03)}
at_home("PartyJoy", JOY, (0.3, {"hr": (0.07, 0.33, 0.06), "hip": (0, -0.02, 0)}), (0.6, {"hr": (0.1, 0.3, 0.06), "hip": (0, 0, 0)}), (1.4, {"head": (-4, 6, 9)}))
gesture("PartyHop", (0.25, {"hip": (0, -0.12, 0), "lean": (10, 0, 0), "hl": (0.08, -0.28, -0.08), "hr": (0.08, -0.28, -0.08)}),
        (0.45, {"hip": (0, 0.1, 0), "lean": (-4, 0, 0), "hl": (0.1, 0.34, 0.04), "hr": (0.1, 0.34, 0.04), "fl": (-0.09, 0.1, 0), "fr": (0.09, 0.1, 0), "pl": (30, 0, 0), "pr": (30, 0, 0)}, snap),
        (0.68, {"hip": (0, -0.07, 0), "fl": (-0.09, 0, 0), "fr": (0.09, 0, 0), "pl": (0, 0, 0), "pr": (0, 0, 0)}, heavy), (1.0, {"hip": (0, 0, 0)}), end=1.6)


def own_animator(name, clips):
    """Writes a copy of the standard animator, with other clips for some motions."""
    with open("../../Pawn_Base_Animator.json") as file:
        controller = file.read().replace('"Pawn_Base_Animator"', f'"{name}"')
    for common, own in clips.items():
        assert f'motion/{common}"' in controller, common
        controller = controller.replace(f'motion/{common}"', f'motion/{own}"')
    with open(f"../{name}.json", "w") as file:
        file.write(controller)


own_animator("FieryAnimator", {"BattleIdle": "HomeFire_lp"})

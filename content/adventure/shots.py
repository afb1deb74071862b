"""Calculates camera positions for the shots in the stories' texts. Used by make.py."""
from math import atan2, cos, degrees, dist, hypot, radians, sin

# The height of each character's eyes, and the height of the hair above the eyes, in metres.
EYES = {"ハル": 1.42, "レン": 1.56, "ソラ": 1.38, "ミオ": 1.4, "番長": 1.68, "甲板長": 1.68, "水夫": 1.56, "船長": 1.68, "おばあさん": 1.42}
HAIR = 0.42


def vector(x, y, z):
    return {"x": round(float(x), 3), "y": round(float(y), 3), "z": round(float(z), 3)}


class Shots:
    """Keeps the characters' positions and the state of the camera."""

    def __init__(self):
        self.people, self.floor = {}, 0
        self.eye = self.target = self.watched = self.record = self.side = None
        self.is_blurred = False

    def put(self, who, x, z, angle):
        self.people[who] = (float(x), float(z), float(angle), self.floor)
        self.side = None

    def turn(self, who, angle):
        x, z, _, floor = self.people[who]
        self.people[who] = (x, z, float(angle), floor)

    def eyes(self, who):
        x, z, _, floor = self.people[who]
        return x, floor + EYES[who], z

    # Each shot returns a record for the main camera. Later directions of the same block add to this record.

    def keep_side(self, eye):
        """Raises an error if the camera crosses the line between two speakers: they would seem to change places."""
        if len(self.people) != 2:
            return
        (x, z, *_), (x2, z2, *_) = self.people.values()
        side = (x2 - x) * (eye[2] - z) > (z2 - z) * (eye[0] - x)
        if self.side not in (side, None):
            raise ValueError("the camera crosses the line between " + " and ".join(self.people))
        self.side = side

    def look(self, eye, target):
        self.eye, self.target, self.watched = eye, target, None
        self.record = {"cameraTranseform": {"startTransform": {"pos": vector(*eye)}},
                       "lookAt": {"enable": True, "position": vector(*target)}}
        if self.is_blurred:
            self.effect(Dof={"Enable": 2})
            self.is_blurred = False
        return {"cameraInfos": [self.record]}

    def stay(self, **fields):
        if self.record:
            self.record.update(fields)
            return {}
        self.record = {"cameraTranseform": {"IgnoreStartTransform": True}, **fields}
        return {"cameraInfos": [self.record]}

    def watch(self, x, y, z, side, distance):
        """Shows a point at eye level from one side. It is above the middle of the picture, as the message covers the lower
        part, but the hair must stay visible."""
        eye = (x + sin(radians(side)) * distance, y, z + cos(radians(side)) * distance)
        self.keep_side(eye)
        fields = self.look(eye, (x, self.level(y, distance), z))
        self.watched = y
        return fields

    @staticmethod
    def level(eyes, distance):
        return eyes + max(-0.08 * distance, HAIR - 0.33 * distance)

    def face(self, who, side=25, distance=1.5):
        """Shows a character's face. `side` is the angle between the character's direction and the camera, in degrees."""
        return self.watch(*self.eyes(who), self.people[who][2] + float(side), float(distance))

    def over(self, shoulder, who, side=1):
        """Shows `who` over the shoulder of another character, who is cut off by the edge of the picture."""
        (x, y, z), (x2, y2, z2) = self.eyes(shoulder), self.eyes(who)
        far = hypot(x2 - x, z2 - z)
        ahead, behind, across = ((x2 - x) / far, (z2 - z) / far), 0.58, 0.75 * float(side)
        eye = (x - ahead[0] * behind + ahead[1] * across, (y + y2) / 2 + 0.04, z - ahead[1] * behind - ahead[0] * across)
        self.keep_side(eye)
        # Leave room on the side of the shoulder.
        aside = 0.2 * across
        return self.look(eye, (x2 - ahead[1] * aside, self.level(y2, far + behind), z2 + ahead[0] * aside))

    def both(self, one, other, side=1, distance=2.6, above=0):
        """Shows two characters from the side. `above` is the room above them in metres, for the choices."""
        (x, y, z), (x2, y2, z2) = self.eyes(one), self.eyes(other)
        across = degrees(atan2(x2 - x, z2 - z)) + 90 * float(side)
        return self.watch((x + x2) / 2, max(y, y2) + float(above), (z + z2) / 2, across, float(distance))

    def glide(self, x, y, z, seconds):
        """Moves the camera to a position, while it keeps looking at the same point."""
        before, self.eye = self.eye, (float(x), float(y), float(z))
        if self.is_blurred:
            self.blur(tuple((a + b) / 2 for a, b in zip(before, self.eye)))
        move = {"moveEnable": True, "move": {"endPos": vector(*self.eye), "executeTime": float(seconds)}}
        fields = self.stay(lookAt={"enable": True, "position": vector(*self.target)})
        self.record["cameraTranseform"].update(move)
        return fields

    def push(self, part, seconds):
        """Moves the camera towards its target by a part of the distance, or back if `part` is below 0."""
        if self.record and self.watched:
            far = dist(self.eye, self.target) * (1 - float(part))
            self.target = (self.target[0], self.level(self.watched, far), self.target[2])
        return self.glide(*(a + (b - a) * float(part) for a, b in zip(self.eye, self.target)), seconds)

    def shake(self, size, seconds=None):
        """Shakes the camera by `size` metres; only once if there are no seconds."""
        size = {"x": float(size), "y": float(size)}
        return self.stay(cameraShake={"enable": True, "oneShake": seconds is None, "shakeSize": size,
                                      "shakeInterval": 3, "executeTime": int(seconds or 0)})

    def effect(self, **effects):
        before = (self.record or {}).get("cameraEffect", {"Enable": 1})
        return self.stay(cameraEffect=before | effects)

    def blur(self, eye=None):
        self.is_blurred = True
        distance = round(dist(eye or self.eye, self.target), 2)
        return self.effect(Dof={"Enable": 1, "Distance": distance, "Aperture": 11, "FocalLenght": 60})

    def colours(self, more, glass="#FFFFFF"):
        if more == "off":
            return self.effect(ColorAdjust={"Enable": 2})
        color = {part: int(glass[i:i + 2], 16) / 255 for part, i in zip("rgb", (1, 3, 5))} | {"a": 1}
        return self.effect(ColorAdjust={"Enable": 1, "color": color, "Saturation": float(more)})

    # A second camera shows a character in a frame above the scene.

    def inset(self, who, side=20, distance=1.6):
        target, side, distance = self.eyes(who), radians(self.people[who][2] + float(side)), float(distance)
        eye = (target[0] + sin(side) * distance, target[1], target[2] + cos(side) * distance)
        self.keep_side(eye)
        return {"cameraInfos": [{
            "camera": 1, "subCameraEnable": {"camera1": 1}, "renderTexture": {"type": 1},
            "cameraTranseform": {"startTransform": {"pos": vector(*eye)}},
            "lookAt": {"enable": True, "position": vector(*target)}}]}

    def no_inset(self):
        return self.stay(subCameraEnable={"camera1": 2}, renderTexture={"type": 2})

"""Where the camera of a story stands, for what its writer wants to see: make.py asks for it."""
from math import atan2, cos, degrees, hypot, radians, sin

# How high everybody's eyes are, in metres.
EYES = {"ハル": 1.42, "レン": 1.56, "ソラ": 1.38, "ミオ": 1.4, "番長": 1.68}


def vector(x, y, z):
    return {"x": round(float(x), 3), "y": round(float(y), 3), "z": round(float(z), 3)}


class Shots:
    """Knows where everybody stands, and what the camera shows."""

    def __init__(self):
        self.people, self.floor = {}, 0
        self.eye = self.target = self.record = None

    def put(self, who, x, z, angle):
        self.people[who] = (float(x), float(z), float(angle))

    def turn(self, who, angle):
        self.people[who] = (*self.people[who][:2], float(angle))

    def eyes(self, who):
        x, z, _ = self.people[who]
        return x, self.floor + EYES[who], z

    # Each is a record of the main camera, which what follows in the block adds to.

    def look(self, eye, target):
        self.eye, self.target = eye, target
        self.record = {"cameraTranseform": {"startTransform": {"pos": vector(*eye)}},
                       "lookAt": {"enable": True, "position": vector(*target)}}
        return {"cameraInfos": [self.record]}

    def stay(self, **fields):
        if self.record:
            self.record.update(fields)
            return {}
        self.record = {"cameraTranseform": {"IgnoreStartTransform": True}, **fields}
        return {"cameraInfos": [self.record]}

    def frame(self, x, y, z, height, side, distance):
        """From that side of a point, which then lies a little above the middle, as the message covers the rest."""
        eye = (x + sin(radians(side)) * distance, y + height, z + cos(radians(side)) * distance)
        return eye, (x, y - 0.08 * distance, z)

    def face(self, who, side=25, distance=1.5):
        """His face, seen from that many degrees beside where he looks."""
        return self.look(*self.frame(*self.eyes(who), 0, self.people[who][2] + float(side), float(distance)))

    def over(self, shoulder, who, side=1):
        """Somebody before whom the other one stands."""
        (x, y, z), (x2, y2, z2) = self.eyes(shoulder), self.eyes(who)
        far = hypot(x2 - x, z2 - z)
        ahead, across = ((x2 - x) / far, (z2 - z) / far), 0.42 * float(side)
        eye = (x - ahead[0] * 0.75 + ahead[1] * across, y + 0.06, z - ahead[1] * 0.75 - ahead[0] * across)
        return self.look(eye, (x2, y2 - 0.08 * (far + 0.75), z2))

    def both(self, one, other, side=1, distance=2.6):
        """The two from the side."""
        (x, y, z), (x2, y2, z2) = self.eyes(one), self.eyes(other)
        across = degrees(atan2(x2 - x, z2 - z)) + 90 * float(side)
        return self.look(*self.frame((x + x2) / 2, (y + y2) / 2, (z + z2) / 2, 0.1, across, float(distance)))

    def glide(self, x, y, z, seconds):
        """Goes there, and keeps looking at the same point."""
        self.eye = (float(x), float(y), float(z))
        move = {"moveEnable": True, "move": {"endPos": vector(*self.eye), "executeTime": float(seconds)}}
        fields = self.stay(lookAt={"enable": True, "position": vector(*self.target)})
        self.record["cameraTranseform"].update(move)
        return fields

    def push(self, part, seconds):
        """Goes so far of the way to what it looks at, or back."""
        return self.glide(*(a + (b - a) * float(part) for a, b in zip(self.eye, self.target)), seconds)

    def shake(self, size, seconds=None):
        """In metres; without a time it is one blow."""
        size = {"x": float(size), "y": float(size)}
        return self.stay(cameraShake={"enable": True, "oneShake": seconds is None, "shakeSize": size,
                                      "shakeInterval": 3, "executeTime": int(seconds or 0)})

    # A further camera shows somebody in a frame over the picture.

    def inset(self, who, side=20, distance=1.6):
        eye, target = self.frame(*self.eyes(who), 0, self.people[who][2] + float(side), float(distance))
        target = (target[0], self.eyes(who)[1], target[2])
        return {"cameraInfos": [{
            "camera": 1, "subCameraEnable": {"camera1": 1}, "renderTexture": {"type": 1},
            "cameraTranseform": {"startTransform": {"pos": vector(*eye)}},
            "lookAt": {"enable": True, "position": vector(*target)}}]}

    def no_inset(self):
        return self.stay(subCameraEnable={"camera1": 2}, renderTexture={"type": 2})

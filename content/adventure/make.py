#!/usr/bin/env python3
"""Makes the blocks of the stories from the texts in stories/. Run it after a change; what people say is read by a
dictionary, from the packages mecab and mecab-ipadic-utf8.

    # Lines like this one are for those who write.
    [fade in 1]                 what happens with the message that follows
    ハル: ここが、桜町か。      a message; it goes on in indented lines
        いい風だな。
    : 町に、春が来ていた。      nobody says this
    ハル・レン: うわあっ！      both say it at once
    [bg 1]                      from here on, characters stand before this picture, [bg field] in the field again
    [smile Nod]                 how the next message is said: a mood, and a gesture if you like
    [to ソラ]                   whom the next message is said to, where it isn't who spoke last or is called by name;
                                [to nobody] if he doesn't look up
    [drawn]                     from here on, who isn't on the stage has a drawn face beside his messages
    [wait 2]                    no message, and the story goes on by itself
    > 90102 手伝う              a choice after the last message, and the story that it leads to
    [next 90102]                another story follows without a choice

Messages that are spoken aloud stand in recorded.json, with their cues; of the stories in `VOICED` all are.
`DIRECTIONS` lists what else can stand in brackets, `MOODS` and `GESTURES` how one speaks. Those who stand there look
at who speaks. A line that begins with { has fields of the block as they are.
"""
import json, os, pathlib, re, shutil, sys, zlib

sys.dont_write_bytecode = True
from readings import AdventureNcab
from shots import Shots, vector

os.chdir(pathlib.Path(__file__).resolve().parent)


def color(text="#000000"):
    return dict(zip("rgba", [int(text[i:i + 2], 16) / 255 for i in (1, 3, 5)] + [1]))


def fade(way, seconds, *rest):
    return {"fadeInfos": [{"executeType": ["in", "out"].index(way), "executeTime": float(seconds), "color": color(*rest)}]}


# As in Presets.cpp.
CAST = ["ハル", "レン", "ソラ", "ミオ", "番長", "甲板長", "水夫", "船長", "おばあさん"]
# As in Acting.cpp, where the moods of drawn faces are the same.
MOODS = ["calm", "smile", "anger", "sorrow", "surprise", "think", "shy"]
GESTURES = ["Bow", "Eager", "Explain", "Nod", "Point", "Shake", "Shrug", "Startle", "Wave", "Wonder"]
# As in DrawnFaces.cpp.
DRAWN = {"ハル": "Haru", "レン": "Ren", "ソラ": "Sora", "ミオ": "Mio", "番長": "GangLeader", "おばあさん": "OldLady",
         "作業員": "DockWorker", "司書": "Librarian", "おさげの子": "Pupil", "女の子": "LittleGirl",
         "お父さん": "LostFather", "水夫": "Sailor"}
# As in AdventureCharacterMaster.csv.
PICTURES = {"ハル": 1001, "レン": 1002, "ソラ": 1003, "ミオ": 1004, "おばあさん": 1005}
# Points of the preset, and where they are.
PLACES = {"鳥居": (0, 1.5, 64)}
PRESET = 1
# As AdventureCharacters.h numbers those of the field.
PLAYER, TALKER, NOBODY = -2, -1, -3

# What the player can get from whom he talks to: the things of the preset behind those of the cast.
GIFTS = {"大根": 6, "漬物石": 7, "迷子札": 8, "財布": 9, "おみくじ": 10, "旗": 11, "弁当": 12}

# Of the story that is being read.
shots = Shots()


def character(who, **fields):
    return {"characterModelInfos": [{"bindCharacter": PRESET, "modelID": CAST.index(who), **fields}]}


def place(x, z, angle=0):
    return {"pos": vector(x, shots.floor, z), "angle": vector(0, angle, 0)}


ALL = {"x": True, "y": True, "z": True}
KEEP = {"ignoreEndTransformPos": ALL, "ignoreEndTransformAngle": ALL}


def stand(who, x, z, angle=0, layer=0):
    shots.put(who, x, z, angle)
    return character(who, startTransform=place(x, z, angle), **KEEP, **({"renderLayerId": int(layer)} if layer else {}))


def turn(who, angle, seconds=0.6):
    shots.turn(who, angle)
    return character(who, endTransform=place(0, 0, angle), executeTime=float(seconds) / 2, ignoreEndTransformPos=ALL)


def walk(who, x, z, angle, seconds):
    shots.put(who, x, z, angle)
    return character(who, routePoints=[{"point": place(x, z), "executeTime": float(seconds) / 2}],
                     endTransform=place(x, z, angle), executeTime=0.2)


def leave(who):
    del shots.people[who]
    return character(who, endTransform={"pos": vector(0, -100, 0)}, executeTime=0.1, ignoreEndTransformAngle=ALL)


def go(who, name, angle, seconds):
    number, x, z = PLACES[name]
    fields = walk(who, x, z, angle, seconds)
    fields["characterModelInfos"][0]["routePoints"] = [{"presetPointID": str(number), "executeTime": float(seconds) / 2}]
    return fields


def come(who, x, z, angle):
    spot = place(x, z, angle)
    return {"characterModelInfos": [{"bindCharacter": 2 if who == "ハル" else 3, "startTransform": spot, "endTransform": spot,
                                     "executeTime": 0.05}]}


def layer(number, way, seconds):
    shown = int(way == "in")
    return {"renderInfos": [{"id": int(number), "executeTime": float(seconds), "alpha": shown,
                             "startinfo": {"isActive": True, "alpha": 1 - shown}}]}


def hold(who, delay=0):
    return {"objectModelInfos": [{"modelID": CAST.index(who), "delayTime": float(delay),
                                  "attachSetting": {"attachTaype": 4, "attachiPoint": 2}}]}


def put_away(thing):
    """It is seen no more."""
    return {"objectModelInfos": [{"modelID": thing, "endTransform": {"pos": vector(0, -5000, 0)}}]}


def get(gift, mood):
    return {"objectModelInfos": [{"modelID": GIFTS[gift], "delayTime": 0.3,
                                  "attachSetting": {"attachTaype": 2, "attachiPoint": 2}}],
            "AddressableKey_Timeline": {"key": "adventure/Get_" + mood, "bindPresetCharacterID": [PLAYER] * 3}}


# Each gives fields of its block; lists add up.
DIRECTIONS = {
    "fade": fade,
    "still": lambda number: {"stillInfos": [{"adventureStillMasterID": int(number)}]},
    "wait": lambda seconds: {"autoNextBlock": {"enable": True, "waitTime": float(seconds)}},
    "next": lambda script: {"autoNextDataList": [{"nextAdventureScriptMasterID": int(script)}]},
    # A film in place of the picture, behind the message that follows.
    "film": lambda number: {"movieInfos": [{"adventureMovieMasterID": int(number)}]},
    # What Sequences.cpp has under this name, for those of the cast, or the things of the preset, that follow it.
    # The next sequence ends it, and the next message too, unless it is to go on.
    "sequence": lambda name, *bound: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_" + name, "bindPresetCharacterID": [CAST.index(who) if who in CAST else int(who) for who in bound]}},
    "sequence goes on": lambda: {"AddressableKey_Timeline": {"NextBlockContinue": True}},
    "hide field": lambda: {"objectAllHide": True},
    "sound out": lambda: {"messegeText": "<SoundOut>"},
    # Where somebody stands, in metres and degrees, and where he walks to in so many seconds. Before a picture, x
    # counts from its middle to the left, 0 degrees look at the player, and layers 1 to 3 lie over the first.
    # Characters' times count double.
    "stand": stand,
    "turn": turn,
    "walk": walk,
    # To a place of the preset.
    "go": go,
    # Where the player, or whom he talks to, stands in the field, from wherever they came.
    "come": come,
    # Who stands there before a picture comes or goes gently.
    "layer": layer,
    # How high they stand and walk from here on.
    "floor": lambda height: setattr(shots, "floor", float(height)) or {},
    # What the preset has for him, from so many seconds on: by then he has to hold out his hands.
    "hold": hold,
    # What he has held is gone.
    "put away": lambda who: put_away(CAST.index(who)),
    # The player holds it in both hands, in that mood, as long as the message lasts.
    "get": get,
    # He has gone, from one picture to the next.
    "leave": leave,
    # Whom the player talks to is gone.
    "gone": lambda: {"characterModelInfos": [{"bindCharacter": 3, "hide": True, **KEEP}]},
    # Hears or sees something, and a mark hangs over him.
    "startled": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Startled", "bindPresetCharacterID": [CAST.index(who)] * 3 + [0]}},
    # The same, and the music dies away.
    "alarmed": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Alarmed", "bindPresetCharacterID": [CAST.index(who)] * 3 + [0]}},
    # Closes his eyes and wishes for something.
    "wish": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Wish", "bindPresetCharacterID": [CAST.index(who)] * 3}},
    # Blows out the candle on what he holds.
    "blow": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Blow", "bindPresetCharacterID": [CAST.index(who)] * 3}},
    "play": lambda who, *motions: character(
        who, animationlist=[{"animatorClip": "character/motion/" + motion} for motion in motions], **KEEP),
    # What the camera shows, from where everybody stands by then: shots.py tells more.
    "face": lambda *shot: shots.face(*shot),
    "over": lambda *shot: shots.over(*shot),
    "both": lambda *shot: shots.both(*shot),
    "look": lambda *shot: shots.look(tuple(map(float, shot[:3])), tuple(map(float, shot[3:]))),
    # The sun shines into it.
    "flare": lambda: {"lensFlareOn": True},
    # What it does meanwhile.
    "glide": lambda *way: shots.glide(*way),
    "push": lambda *way: shots.push(*way),
    "shake": lambda *shake: shots.shake(*shake),
    # All but what it looks at is blurred, until it looks at something else.
    "blur": lambda: shots.blur(),
    # With so much more colour, from -100, and through a glass of this one, until [colours off].
    "colours": lambda *look: shots.colours(*look),
    # Somebody else in a frame over the picture.
    "inset off": lambda: shots.no_inset(),
    "inset": lambda *shot: shots.inset(*shot),
}
# How the next message shows who speaks.
DIRECTIONS |= {
    # With his mouth wide open.
    "shout": lambda: {"bigMouth": True},
    # With a picture on the window, as for somebody who is far away.
    "picture": lambda who: {"messageWindow": {"charaWindow": 1, "characterId": PICTURES[who]}},
    # The drawn face changes its mood after so many seconds.
    "later": lambda seconds, mood: {"faceCommandList": [{"faceCommand": f"目:{mood},口:{mood}", "delayFrame": float(seconds) * 60}]},
}
# Sheets of voices, and the messages that they speak by how these begin.
RECORDED = json.loads(pathlib.Path(__file__).with_name("recorded.json").read_text())
# Of these stories every word is spoken; ../Sound/make.py finds their lines in the blocks.
VOICED = {"voice_1002": (90002,), "voice_2001": (90004, 90008, 90009), "voice_2002": range(90101, 90113), "voice_2003": range(90121, 90129)}
BACKGROUNDS = {"none": -1, "black": -2, "white": -3}


def katakana(words):
    return "".join(chr(ord(letter) + 0x60) if "ぁ" <= letter <= "ゖ" else letter for letter in words)


def reading(words):
    """What the mouth does for a text; thoughts aren't spoken."""
    if words.startswith("（"):
        return ""
    words = re.sub("<rubi=(.*?)>.*?</rubi>", lambda mark: katakana(mark[1]), words)
    return AdventureNcab.ConverterStart(re.sub("<.*?>", "", words))


def reading_time(words):
    """Seconds for who lets the story go on by itself."""
    return round(1 + 0.05 * len(re.sub("<.*?>", "", words)), 2)


class Scene:
    """Who is there, and what they do while somebody speaks."""

    def __init__(self):
        self.there, self.is_drawn, self.before, self.answered, self.manner = [], False, None, None, None
        # Whom the next message is said to.
        self.to = None
        # With whom the player talks; whoever speaks, when nobody is named.
        self.talker = None
        # What the player holds.
        self.gift = self.next_gift = None

    def say(self, block, name, words):
        """Fields of a block with a message."""
        if self.manner and "AddressableKey_Timeline" in block:
            raise ValueError("his mood is that of the sequence")
        mood, *gesture = self.manner or ["calm"]
        self.manner = None
        fields = {"messengerName": name, "messegeText": words}
        if not name:
            return fields
        name, *others = name.split("・")
        fields["lipText"] = reading(words)
        for sheet, cues in RECORDED.items():
            if words in cues:
                fields["voiceInfos"] = [{"addressableName": sheet, "id_string": cues[words]}]
        is_drawn = self.is_drawn and name not in self.there
        if self.is_drawn:
            fields["adv2dFacePrefab"] = "adventure/Face_" + DRAWN[name] if is_drawn else "非表示"
        if is_drawn:
            fields["faceCommand"] = f"目:{mood},口:{mood}"
        who = self.body(name)
        fields["voiceLipSyncInfos"] = {"lipSyncOliginalPresetCharacterID": who}
        if others:
            fields["voiceLipSyncInfos"]["copyPresetCharacterID"] = [self.body(other) for other in others]
        if who != NOBODY and "AddressableKey_Timeline" not in block:
            # Tracks for the face, the eyes and, with a gesture, the body.
            people = [who, *map(self.body, others)]
            fields["AddressableKey_Timeline"] = {
                "key": "_".join(["adventure/Both" if others else "adventure/Say", mood, *gesture]),
                "bindPresetCharacterID": [body for body in people for _ in range(3 if gesture or not others else 2)]}
        return fields

    def body(self, name):
        """Whose mouth and face move: of those in the field, it is the player or whom he talks to."""
        if name in self.there:
            return CAST.index(name)
        if self.there:
            return NOBODY
        if name == "ハル":
            return PLAYER
        return TALKER if self.talker in (None, name) else NOBODY

    def look(self, block, speakers, words):
        """All look at who speaks, and he at whom he calls or answers."""
        name = speakers[0]
        others = [who for who in self.there if who not in speakers] or [who for who in self.there if who != name]
        if name not in self.there or not others:
            self.answered = None
            return
        # Not whom he only speaks of.
        called = self.to or next((who for who in others if re.search(f"(^|[、…]){who}(さん)?[、。！]", words)), None)
        self.to = None
        # Who goes on speaks to whom he has spoken before.
        if called:
            self.answered, self.before = called, name
        elif name != self.before or self.answered not in others:
            self.answered = self.before if self.before in others else others[0]
            self.before = name
        records = block.setdefault("characterModelInfos", [])
        for who in self.there:
            own = [record for record in records if record["modelID"] == CAST.index(who)]
            if not own:
                own = character(who, **KEEP)["characterModelInfos"]
                records.extend(own)
            for record in own:
                target = self.answered if who in speakers and who != self.answered else name
                record["lookAt"] = {"targetNo": -1 if target == "nobody" else CAST.index(target)}
                record.setdefault("executeTime", 0.1)


def add(block, fields):
    for name, value in fields.items():
        if isinstance(value, list):
            block.setdefault(name, []).extend(value)
        elif isinstance(value, dict):
            # What was asked for goes before what comes by itself.
            block[name] = {**value, **block.get(name, {})}
        elif isinstance(value, str):
            block[name] = value + block.get(name, "")
        else:
            block[name] = value


def direct(text, scene):
    first, *rest = text.split()
    if first in MOODS:
        if not set(rest) <= set(GESTURES):
            raise ValueError(f"there is no gesture {rest}")
        scene.manner = [first, *rest]
        return {}
    if first == "drawn":
        scene.is_drawn = True
        return {}
    if first == "get":
        scene.next_gift = rest[0]
    if first == "to":
        scene.to = rest[0]
        return {}
    if first == "talker":
        scene.talker = rest[0]
        return {}
    if first in ("stand", "walk") and rest[0] not in scene.there:
        scene.there.append(rest[0])
    if first == "leave":
        scene.there.remove(rest[0])
    name = max((name for name in DIRECTIONS if text == name or text.startswith(name + " ")), key=len)
    return DIRECTIONS[name](*text[len(name):].split())


def read(path):
    global shots
    shots = Shots()
    blocks, block, background, scene = [], {}, None, Scene()

    def end(**fields):
        nonlocal block
        add(block, fields)
        if scene.gift:
            add(block, put_away(GIFTS[scene.gift]))
        scene.gift, scene.next_gift = scene.next_gift, None
        if background is not None:
            add(block, {"bgImageInfos": [{"adventureBGImageMasterID": background}]})
        blocks.append(block)
        block, shots.record = {}, None

    for number, line in enumerate(path.read_text().splitlines(), 1):
        text = line.strip()
        try:
            if not text or text.startswith("#"):
                continue
            if line[0].isspace():
                blocks[-1]["messegeText"] += "\n" + text
                if blocks[-1].get("lipText"):
                    blocks[-1]["lipText"] += reading(text)
            elif text.startswith("[bg "):
                what = text[4:-1]
                background = None if what == "field" else BACKGROUNDS.get(what) or int(what)
            elif text.startswith("["):
                add(block, direct(text[1:-1], scene))
                if text.startswith(("[wait", "[next")):
                    end()
            elif text.startswith("{"):
                add(block, json.loads(text))
            elif text.startswith(">"):
                script, words = text[1:].split(maxsplit=1)
                add(blocks[-1], {"select": [{"ID": int(script), "MES": words}]})
            else:
                name, words = text.split(":", 1)
                scene.look(block, name.strip().split("・"), words.strip())
                end(**scene.say(block, name.strip(), words.strip()))
        except Exception as error:
            raise SystemExit(f"{path}:{number}: {line}\n{type(error).__name__}: {error}")
    if not any(field in blocks[-1] for field in ("select", "autoNextDataList")):
        end(messegeText="<WindowOff>")
    sheet = next((sheet for sheet, stories in VOICED.items() if int(path.stem) in stories), None)
    for block in blocks:
        if sheet and block.get("lipText"):
            # By its words, so that the others stay when one changes.
            words = (block["messengerName"] + block["messegeText"]).encode()
            block["voiceInfos"] = [{"addressableName": f"Sound/{sheet}", "id_string": f"vo_{path.stem}_{zlib.crc32(words):08x}"}]
        if "messengerName" in block and "select" not in block:
            block.setdefault("autoNextBlock", {"waitTime": reading_time(block["messegeText"])})
    return blocks


def write(path, value):
    """A line for each field of the innermost record."""
    (name, fields), = value.items()
    lines = [f"  {json.dumps(key)}: {json.dumps(field, ensure_ascii=False)}" for key, field in fields.items()]
    path.write_text(f'{{"{name}": {{\n' + ",\n".join(lines) + "\n}}\n")


for story in sorted(pathlib.Path("stories").glob("*.txt")):
    name = f"Script_{story.stem}"
    shutil.rmtree(name, ignore_errors=True)
    pathlib.Path(name).mkdir()
    keys = []
    for number, block in enumerate(read(story), 1):
        write(pathlib.Path(name, f"{number:02}.json"), {"data": block})
        keys.append(f"adventure/{name}/{number:02}")
    pathlib.Path(name + ".json").write_text(json.dumps({"datas": [{"blockData_AddlessablePath": keys}]}, indent=1) + "\n")

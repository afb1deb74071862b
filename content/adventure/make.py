#!/usr/bin/env python3
"""Makes the blocks of the stories from the texts in stories/. Run it after a change. For the lip movements it needs
a dictionary of readings: install the packages mecab and mecab-ipadic-utf8.

    # A comment.
    [fade in 1]                 a direction: it takes effect with the message that follows
    ハル: ここが、桜町か。      a message, continued in indented lines
        いい風だな。
    : 町に、春が来ていた。      a message without a speaker
    ハル・レン: うわあっ！      two characters speak at once
    [bg 1]                      from here on, characters stand before this background picture; [bg field] returns to the field
    [smile Nod]                 the mood of the next speaker, and optionally a gesture
    [to ソラ]                   the listener of the next message, if it isn't the previous speaker or called by name;
                                [to nobody] if the speaker looks at nobody
    [drawn]                     from here on, speakers who aren't on the stage have a drawn face beside their messages
    [wait 2]                    no message: the story continues by itself after 2 seconds
    > 90102 手伝う              a choice after the last message, with the number of the story that follows
    [next 90102]                continues with another story without a choice

recorded.json lists messages with a recorded voice, and their cues. In the stories of `VOICED` all messages have one.
`DIRECTIONS` lists the other directions in brackets, `MOODS` and `GESTURES` the ways of speaking. All characters on the
stage look at the speaker. A line that begins with { contains fields of the block as JSON.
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


# The characters of the presets. The order must be that of Presets.cpp.
CAST = ["ハル", "レン", "ソラ", "ミオ", "番長", "甲板長", "水夫", "船長", "おばあさん"]
# The same names as in Acting.cpp. Drawn faces have the same moods.
MOODS = ["calm", "smile", "anger", "sorrow", "surprise", "think", "shy"]
GESTURES = ["Bow", "Eager", "Explain", "Nod", "Point", "Shake", "Shrug", "Startle", "Wave", "Wonder"]
# The names of the drawn faces in DrawnFaces.cpp.
DRAWN = {"ハル": "Haru", "レン": "Ren", "ソラ": "Sora", "ミオ": "Mio", "番長": "GangLeader", "おばあさん": "OldLady",
         "作業員": "DockWorker", "司書": "Librarian", "おさげの子": "Pupil", "女の子": "LittleGirl",
         "お父さん": "LostFather", "水夫": "Sailor"}
# The ids in AdventureCharacterMaster.csv.
PICTURES = {"ハル": 1001, "レン": 1002, "ソラ": 1003, "ミオ": 1004, "おばあさん": 1005}
# The points of the presets: index, x and z, as in Presets.cpp.
PLACES = {"鳥居": (0, 1.5, 64)}
PRESET = 1
# The numbers by which AdventureCharacters.h refers to characters of the field.
PLAYER, TALKER, NOBODY = -2, -1, -3

# Objects that the player can receive in a talk, with their index in the preset Town. They follow the objects of the cast.
GIFTS = {"大根": 6, "漬物石": 7, "迷子札": 8, "財布": 9, "おみくじ": 10, "旗": 11, "弁当": 12}

# The camera shots of the story that is being read.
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
    """Hides an object by moving it far below the ground."""
    return {"objectModelInfos": [{"modelID": thing, "endTransform": {"pos": vector(0, -5000, 0)}}]}


def get(gift, mood):
    return {"objectModelInfos": [{"modelID": GIFTS[gift], "delayTime": 0.3,
                                  "attachSetting": {"attachTaype": 2, "attachiPoint": 2}}],
            "AddressableKey_Timeline": {"key": "adventure/Get_" + mood, "bindPresetCharacterID": [PLAYER] * 3}}


# Each direction returns fields of its block. If several return the same list, the lists are joined.
DIRECTIONS = {
    "fade": fade,
    "still": lambda number: {"stillInfos": [{"adventureStillMasterID": int(number)}]},
    "wait": lambda seconds: {"autoNextBlock": {"enable": True, "waitTime": float(seconds)}},
    "next": lambda script: {"autoNextDataList": [{"nextAdventureScriptMasterID": int(script)}]},
    # Shows a film instead of the scene during the next message.
    "film": lambda number: {"movieInfos": [{"adventureMovieMasterID": int(number)}]},
    # Plays a sequence of Sequences.cpp or Acting.cpp. Its tracks are bound to the characters or objects that follow the
    # name. It ends with the next sequence or message. [sequence goes on] lets it continue during that message.
    "sequence": lambda name, *bound: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_" + name, "bindPresetCharacterID": [CAST.index(who) if who in CAST else int(who) for who in bound]}},
    "sequence goes on": lambda: {"AddressableKey_Timeline": {"NextBlockContinue": True}},
    "hide field": lambda: {"objectAllHide": True},
    "sound out": lambda: {"messegeText": "<SoundOut>"},
    # Where a character stands, in metres and degrees, and walks to in a number of seconds. Before a background picture,
    # x counts from its middle to the left, at 0 degrees characters face the player, and layers 1 to 3 lie above layer 0.
    # The game doubles the times of characters, so the functions halve them.
    "stand": stand,
    "turn": turn,
    "walk": walk,
    # Walks to a point of the preset.
    "go": go,
    # Moves the player's character or the other speaker of a talk to a position in the field.
    "come": come,
    # Fades the characters of a layer in or out.
    "layer": layer,
    # The height of the floor for the directions that follow.
    "floor": lambda height: setattr(shots, "floor", float(height)) or {},
    # Puts the character's object into the right hand after a delay in seconds. By then the hands must be held out.
    "hold": hold,
    # Removes the object that the character holds.
    "put away": lambda who: put_away(CAST.index(who)),
    # The player receives an object and holds it in both hands, in this mood, until the message ends.
    "get": get,
    # Removes a character from the stage.
    "leave": leave,
    # Hides the other speaker of a talk in the field.
    "gone": lambda: {"characterModelInfos": [{"bindCharacter": 3, "hide": True, **KEEP}]},
    # A noise startles the character, and a mark appears above the character.
    "startled": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Startled", "bindPresetCharacterID": [CAST.index(who)] * 3 + [0]}},
    # The same, while the music fades out.
    "alarmed": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Alarmed", "bindPresetCharacterID": [CAST.index(who)] * 3 + [0]}},
    # The character closes both eyes and makes a wish.
    "wish": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Wish", "bindPresetCharacterID": [CAST.index(who)] * 3}},
    # The character blows out the candle on a bread roll.
    "blow": lambda who: {"AddressableKey_Timeline": {
        "key": "adventure/Sequence_Blow", "bindPresetCharacterID": [CAST.index(who)] * 3}},
    "play": lambda who, *motions: character(
        who, animationlist=[{"animatorClip": "character/motion/" + motion} for motion in motions], **KEEP),
    # Camera shots, calculated from the characters' positions at this point of the story. See shots.py.
    "face": lambda *shot: shots.face(*shot),
    "over": lambda *shot: shots.over(*shot),
    "both": lambda *shot: shots.both(*shot),
    "look": lambda *shot: shots.look(tuple(map(float, shot[:3])), tuple(map(float, shot[3:]))),
    # Adds a lens flare.
    "flare": lambda: {"lensFlareOn": True},
    # Movements of the camera during the message.
    "glide": lambda *way: shots.glide(*way),
    "push": lambda *way: shots.push(*way),
    "shake": lambda *shake: shots.shake(*shake),
    # Blurs everything except the camera's target, until the next shot.
    "blur": lambda: shots.blur(),
    # Changes the saturation (from -100) and applies a colour filter, until [colours off].
    "colours": lambda *look: shots.colours(*look),
    # Shows another character in a frame above the scene.
    "inset off": lambda: shots.no_inset(),
    "inset": lambda *shot: shots.inset(*shot),
}
# Directions for the speaker of the next message.
DIRECTIONS |= {
    # Speaks with the mouth wide open.
    "shout": lambda: {"bigMouth": True},
    # Shows a picture of a character on the message window, as for somebody who is far away.
    "picture": lambda who: {"messageWindow": {"charaWindow": 1, "characterId": PICTURES[who]}},
    # The drawn face changes its mood after a number of seconds.
    "later": lambda seconds, mood: {"faceCommandList": [{"faceCommand": f"目:{mood},口:{mood}", "delayFrame": float(seconds) * 60}]},
}
# The recorded messages of each sound sheet, with their cues. The key is the first line of the message.
RECORDED = json.loads(pathlib.Path(__file__).with_name("recorded.json").read_text())
# Stories in which all messages have a voice. ../Sound/make.py finds their messages in the blocks.
VOICED = {"voice_1002": (90002,), "voice_1003": (90003,), "voice_2001": (90004, 90008, 90009), "voice_2002": range(90101, 90113),
          "voice_2003": range(90121, 90129)}
BACKGROUNDS = {"none": -1, "black": -2, "white": -3}


def katakana(words):
    return "".join(chr(ord(letter) + 0x60) if "ぁ" <= letter <= "ゖ" else letter for letter in words)


def reading(words):
    """Returns the reading of a text for the lip movements. Thoughts have none."""
    if words.startswith("（"):
        return ""
    words = re.sub("<rubi=(.*?)>.*?</rubi>", lambda mark: katakana(mark[1]), words)
    return AdventureNcab.ConverterStart(re.sub("<.*?>", "", words))


def reading_time(words):
    """Returns the seconds that a message stays in automatic mode."""
    return round(1 + 0.05 * len(re.sub("<.*?>", "", words)), 2)


class Scene:
    """The characters on the stage, and what they do during a message."""

    def __init__(self):
        self.there, self.is_drawn, self.before, self.answered, self.manner = [], False, None, None, None
        # The listener of the next message, if [to …] has named one.
        self.to = None
        # The character in the field with whom the player talks. None means any speaker except the player.
        self.talker = None
        # The object that the player holds, and the one for the next message.
        self.gift = self.next_gift = None

    def say(self, block, name, words):
        """Returns the fields of a block for a message."""
        if self.manner and "AddressableKey_Timeline" in block:
            raise ValueError("a message during a timeline can't have a mood of its own")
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
        """Returns the number of the character whose mouth and face move. In the field it is the player or the talker."""
        if name in self.there:
            return CAST.index(name)
        if self.there:
            return NOBODY
        if name == "ハル":
            return PLAYER
        return TALKER if self.talker in (None, name) else NOBODY

    def look(self, block, speakers, words):
        """Lets all characters look at the speaker, and the speaker at the listener."""
        name = speakers[0]
        others = [who for who in self.there if who not in speakers] or [who for who in self.there if who != name]
        if name not in self.there or not others:
            self.answered = None
            return
        # A name counts only if it is called, not if it is just mentioned.
        called = self.to or next((who for who in others if re.search(f"(^|[、…]){who}(さん)?[、。！]", words)), None)
        self.to = None
        # A speaker who continues keeps the same listener.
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
            # Fields that a direction has set take precedence over automatic ones.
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
            # Derive the cue from the words, so that changing one message doesn't change the cues of the others.
            words = (block["messengerName"] + block["messegeText"]).encode()
            block["voiceInfos"] = [{"addressableName": f"Sound/{sheet}", "id_string": f"vo_{path.stem}_{zlib.crc32(words):08x}"}]
        if "messengerName" in block and "select" not in block:
            block.setdefault("autoNextBlock", {"waitTime": reading_time(block["messegeText"])})
    return blocks


def write(path, value):
    """Writes JSON with one line for each field of the innermost record."""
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

#!/usr/bin/env python3
"""Makes the game's placeholder sounds and film from nothing; needs ffmpeg. Run it after a change."""
import csv, glob, io, json, math, os, random, re, shutil, struct, subprocess, wave

os.chdir(os.path.dirname(os.path.abspath(__file__)))

RATE = 44100
random.seed(5)


def envelope(t, length, attack=0.005, release=0.05):
    return min(t / attack, 1) * min((length - t) / release, 1) if 0 <= t < length else 0


def tone(notes, length, shape=(1, 0.4, 0.15)):
    """Notes are (start, seconds, hertz, loudness)."""
    samples = [0.0] * int(length * RATE)
    for start, seconds, hertz, loudness in notes:
        first = int(start * RATE)
        for i in range(int(seconds * RATE)):
            t = i / RATE
            value = sum(part * math.sin(2 * math.pi * hertz * (n + 1) * t) for n, part in enumerate(shape))
            at = (first + i) % len(samples)
            samples[at] += loudness * envelope(t, seconds, 0.008, seconds * 0.6) * value
    return samples


def both(first, second):
    length = max(len(first), len(second))
    first, second = (part + [0.0] * (length - len(part)) for part in (first, second))
    return [a + b for a, b in zip(first, second)]


def note(number):
    return 440 * 2 ** ((number - 69) / 12)


def music(chords, beat, lead):
    """A calm loop: a pad under a slow arpeggio."""
    notes, length = [], beat * 4 * len(chords)
    for bar, chord in enumerate(chords):
        start = bar * 4 * beat
        notes += [(start, 4.4 * beat, note(n - 12), 0.05) for n in chord]
        for step in range(8):
            n = chord[(step * lead) % len(chord)] + (12 if step % 4 == 3 else 0)
            notes.append((start + step * beat / 2, beat * 0.9, note(n), 0.07))
    return tone(notes, length)


def voice(vowels, pitch=220, seconds=0.16):
    """Speaks vowels: a buzz whose overtones are as strong as the mouth's resonances let them be."""
    formants = {"a": (850, 1350), "i": (320, 2500), "u": (370, 1450), "e": (530, 2150), "o": (540, 930)}
    samples = []
    for vowel in vowels:
        parts = []
        for n in range(1, int(4000 / pitch)):
            strength = 1 / n
            for resonance in (*formants[vowel], 3000):
                ratio = pitch * n / resonance
                strength /= math.hypot(1 - ratio ** 2, ratio * 100 / resonance)
            parts.append((pitch * n, strength))
        loudest = math.sqrt(sum(s * s for _, s in parts))
        for i in range(int(seconds * RATE)):
            t = i / RATE
            samples.append(0.3 * envelope(t, seconds, 0.02, 0.04) / loudest * sum(s * math.sin(2 * math.pi * h * t) for h, s in parts))
    return samples


def save(path, samples, quality=2):
    os.makedirs(os.path.dirname(path), exist_ok=True)
    sound = io.BytesIO()
    with wave.open(sound, "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(b"".join(struct.pack("<h", int(max(-1, min(1, s)) * 32000)) for s in samples))
    subprocess.run(["ffmpeg", "-y", "-loglevel", "error", "-i", "-", "-bitexact", "-c:a", "libvorbis",
                    "-q:a", str(quality), path + ".ogg"], input=sound.getvalue(), check=True)


def sheet(name, category, sounds, loop=False, loops=(), volume=1):
    # Voices must stand out from the music.
    if category == "Volume_BGM": volume = 0.7
    cues = []
    for number, (cue, samples) in enumerate(sounds.items()):
        save(f"{name}/{cue}", samples, 1 if loop else 2)
        cues.append({"id": number, "name": cue, "file": f"Sound/{name}/{cue}", "category": category,
                     **({"volume": volume} if volume != 1 else {}), "loop": loop or cue in loops})
    write(name, cues)


def write(name, cues):
    with open(f"{name}.json", "w") as file:
        json.dump(cues, file, indent=1, ensure_ascii=False)
        file.write("\n")


def step(pitch, seconds, dullness, hardness):
    """A foot on the floor: a knock and a rustle, the duller the softer the floor."""
    chance, rustle, samples = random.Random(pitch), 0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE
        rustle += (chance.uniform(-1, 1) - rustle) * (1 - dullness)
        knock = hardness * math.sin(2 * math.pi * pitch * t) * math.exp(-t * 60)
        samples.append(envelope(t, seconds, 0.002, seconds * 0.8) * (0.5 * rustle * math.exp(-t * 18) + knock))
    return samples


def steps(name, cues, floors):
    """Every cue has a sound for each floor, which its player chooses by "Floor/label"."""
    for label, samples in floors.items():
        save(f"{name}/{label}", samples)
    files = {f"Floor/{label}": f"Sound/{name}/{label}" for label in floors}
    write(name, [{"id": number, "name": cue, "file": next(iter(files.values())), "category": "Volume_SE",
                  "volume": volume, "selectors": files} for number, (cue, volume) in enumerate(cues.items())])


def click(*numbers, gap=0.05, seconds=0.14, loudness=0.22):
    return tone([(i * gap, seconds, note(n), loudness) for i, n in enumerate(numbers)], gap * len(numbers) + seconds)


sheet("menu", "Volume_SystemSE", {
    "se_sys_menu_decide_01": click(76, 83), "se_sys_menu_cancel": click(71, 64), "se_sys_menu_close": click(74, 67),
    "se_sys_menu_back": click(69, 66), "se_sys_menu_choose_01": click(79), "se_sys_menu_cursor": click(84, seconds=0.06),
    "se_sys_menu_choose_02": click(79, 81), "se_sys_btl_menu_action_button": click(69, 76, 81, gap=0.04, seconds=0.2),
    "se_sys_menu_content_release": click(67, 72, 76, 79, 84, gap=0.06, seconds=0.35, loudness=0.11),
    "se_sys_menu_decide_02": click(71, 76, 83)})
sheet("shop", "Volume_SystemSE", {"se_sys_shop_buy": click(88, 93, 100, gap=0.06, seconds=0.3, loudness=0.11)})
sheet("quest", "Volume_SE", {"se_sys_quest_item_get": click(72, 76, 79, 84, gap=0.06, seconds=0.3)})
sheet("map", "Volume_SE", {"se_sys_menu_jump": click(64, 71, 76, 83, gap=0.07, seconds=0.35)})
sheet("bgm_title", "Volume_BGM", {"sv_bgm_title": music([(57, 60, 64, 67), (53, 57, 60, 64), (55, 59, 62, 67), (52, 55, 59, 64)], 0.7, 3)}, True)
sheet("bgm_home", "Volume_BGM", {"sv_bgm_home": music([(60, 64, 67, 71), (57, 60, 64, 67), (53, 57, 60, 64), (55, 59, 62, 65)], 0.5, 2)}, True)
sheet("bgm_log_in_bonus", "Volume_BGM", {"sv_bgm_log_in_bonus": music([(65, 69, 72, 77), (62, 65, 69, 74), (58, 62, 65, 70), (60, 64, 67, 72)], 0.34, 2)}, True)
sheet("login_bonus", "Volume_SystemSE", {
    "se_sys_login_bonus": click(72, 76, 79, 84, gap=0.06, seconds=0.4, loudness=0.11),
    "se_sys_login_bonus_item": click(79, 84, 88, gap=0.07, seconds=0.5, loudness=0.11)})
sheet("bgm_daily_quest_01", "Volume_BGM", {"sv_bgm_daily_quest_01": music([(57, 60, 64, 69), (60, 64, 67, 72), (53, 57, 60, 65), (55, 59, 62, 67)], 0.36, 3)}, True)
sheet("bgm_field", "Volume_BGM", {"sv_bgm_field": music([(62, 66, 69, 74), (59, 62, 66, 71), (55, 59, 62, 67), (57, 61, 64, 69)], 0.4, 3)}, True)
sheet("bgm_event_no_sd", "Volume_BGM", {"sv_bgm_event_no_sd": music([(60, 64, 67, 72), (55, 59, 62, 67), (57, 60, 64, 69), (53, 57, 60, 65)], 0.9, 1)}, True)
sheet("scn", "Volume_SystemSE", {"se_scn_dialogue": click(88, seconds=0.07, loudness=0.12)})
sheet("bgm_btl_normal", "Volume_BGM", {"sv_bgm_btl_normal": music([(57, 60, 64, 69), (57, 60, 65, 69), (55, 59, 62, 67), (56, 59, 64, 68)], 0.28, 3)}, True)
sheet("voice_system", "Volume_Voice", {"vo_greeting": voice("aioua"), "vo_level_up": voice("eaoi", 260), "vo_title": voice("uaieoa", 240, 0.14)})
# Some of what is said in the first quest's stories.
haru, ren = 235, 170
sheet("voice_1001", "Volume_Voice", {
    "vo_haru_arrived": voice("uia", haru, 0.2), "vo_haru_air": voice("uuiaooaai", haru, 0.15),
    "vo_haru_map": voice("aiuaaaaaa", haru, 0.15), "vo_ren_out": voice("oieueeee", ren, 0.13),
    "vo_haru_what": voice("e", haru * 1.2, 0.3), "vo_ren_name": voice("oeae", ren, 0.17),
    "vo_both_crash": [0.6 * (a + b) for a, b in zip(voice("uaaaa", haru * 1.2, 0.22), voice("uaaaa", ren * 1.15, 0.22))]})


def read_out(text, pitch, pace):
    """Speaks a text as a stranger to the language hears it: only the vowels, of two for each kanji, and the pauses."""
    rows = ("あかさたなはまやらわがざだばぱぁゃアカサタナハマヤラワガザダバパァャ", "いきしちにひみりぎじぢびぴぃイキシチニヒミリギジヂビピィ",
            "うくすつぬふむゆるぐずづぶぷぅゅウクスツヌフムユルグズヅブプゥュ", "えけせてねへめれげぜでべぺぇエケセテネヘメレゲゼデベペェ",
            "おこそとのほもよろをごぞどぼぽぉょオコソトノホモヨロヲゴゾドボポォョ")
    samples = []
    for phrase in re.split("[。、！？…「」\\n ]+", text):
        spoken = ""
        for letter in phrase:
            known = next(("aiueo"[n] for n, row in enumerate(rows) if letter in row), None)
            if letter == "ー" and spoken: spoken += spoken[-1]
            elif "一" <= letter <= "龯": spoken += "aiueo"[ord(letter) % 5] + "aiueo"[ord(letter) // 5 % 5]
            elif known: spoken += known
        # It sinks towards the end.
        for n, vowel in enumerate(spoken):
            samples += voice(vowel, pitch * (1.08 - 0.16 * n / len(spoken)), pace)
        samples += [0.0] * int(0.12 * RATE)
    return samples


# All that the party says on the home screen, and with the day's first login.
for name, table in (("home", "HomeTalk"), ("login_bonus", "LoginBonusTalk")):
    with open(f"../texts/ja/{table}.json") as file:
        talk = json.load(file)
    for character, pitch, pace in ((101, 235, 0.085), (102, 235, 0.09), (201, 170, 0.075), (301, 275, 0.088), (401, 245, 0.1)):
        sheet(f"voice_{name}_{character}", "Volume_Voice", {f"vo_{key.lower()}": read_out(text, pitch, pace) for key, text in talk.items()
                                                            if f"_{character}" in key})
# With what everybody whom a draw has brought introduces himself.
with open("../texts/ja/GachaCutin.json") as file:
    sheet("voice_gacha", "Volume_Voice", {f"vo_gacha_{style}": read_out(text, *{"1": (235, 0.09), "2": (170, 0.075), "3": (275, 0.088),
                                                                             "4": (245, 0.1)}[style[0]]) for style, text in json.load(file).items()})
# What is said on the roof, where the leader has the deepest voice.
with open("../texts/ja/DemoCutScene.json") as file:
    said = {key: re.sub("<rubi=(.*?)>.*?</rubi>", r"\1", text) for key, text in json.load(file).items()}
roof = {key: read_out(said[key], pitch, pace) for pitch, pace, keys in (
    (haru, 0.085, "ROOF_STAIRS ROOF_LETTER ROOF_TEARS ROOF_LETTERBOX"), (190, 0.07, "ROOF_FELLOW"),
    (115, 0.09, "ROOF_COME ROOF_COUNTED ROOF_GRANNY ROOF_POLLEN ROOF_RULE ROOF_NO")) for key in keys.split()}
# What some say to the player in the field, and to each other.
talkers = {"101": (haru, 0.085), "201": (ren, 0.075), "301": (275, 0.088), "401": (245, 0.1), "501": (190, 0.07), "502": (125, 0.1),
           "503": (115, 0.09), "506": (140, 0.085)}
with open("../master/FreeNpcSeamlessMessageMaster.csv") as file:
    cues = [row["cueName"][3:] for row in csv.DictReader(file) if row["cueName"]]
said = {}
for character in talkers:
    if os.path.exists(f"../texts/ja/FreeNpc{character}.json"):
        with open(f"../texts/ja/FreeNpc{character}.json") as file:
            said |= {key.removeprefix("free_talk_"): (text, *talkers[character]) for key, text in json.load(file).items()}
sheet("voice_free_npc", "Volume_Voice", {f"vo_{cue}": read_out(*said[cue]) for cue in cues})
with open("../texts/ja/FreeTalk.json") as texts, open("../master/FreeTalkMessageMaster.csv") as file:
    said = json.load(texts)
    sheet("voice_free_talk", "Volume_Voice", {row["cueName1"]: read_out(said[row["cueName1"][3:]], *talkers[row["talkerText"][7:]])
                                              for row in csv.DictReader(file) if row["cueName1"]})
# All that is said in stories whose blocks name their cues.
speakers = {"ハル": (haru, 0.085), "レン": (ren, 0.075), "ソラ": (275, 0.088), "ミオ": (245, 0.1), "おばあさん": (210, 0.1),
            "番長": (115, 0.09), "水夫": (185, 0.07), "甲板長": (130, 0.075), "船長": (100, 0.085)}


def speak(words, names):
    """Some say it at once."""
    samples = []
    for name in names.split("・"):
        samples = both(samples, read_out(words, *speakers[name]))
    return samples


story_voices = {}
for path in sorted(glob.glob("../adventure/Script_*/*.json")):
    with open(path) as file:
        block = json.load(file)["data"]
    for told in block.get("voiceInfos", []):
        words = re.sub("<rubi=(.*?)>.*?</rubi>", r"\1", block["messegeText"])
        story_voices.setdefault(told["addressableName"].removeprefix("Sound/"), {})[told["id_string"]] = words, block["messengerName"]
for name in ("voice_1002", "voice_1003", "voice_2001", "voice_2002", "voice_2003"):
    shutil.rmtree(name, ignore_errors=True)
    voices = {cue: speak(*told) for cue, told in story_voices[name].items()}
    sheet(name, "Volume_Voice", roof | voices if name == "voice_1003" else voices)
# What the player hears when a volume is changed.
sheet("config_se_normal", "Volume_SE", {"config_se_btl": click(52, 45, 40, gap=0.03, seconds=0.2, loudness=0.4)})
sheet("config_se_system", "Volume_SystemSE", {"config_se_sys": click(76, 83)})
sheet("config_vo", "Volume_Voice", {f"config_vo_c{character}": voice("aoi", pitch) for character, pitch in
                                    ((1001, 230), (101, 230), (102, 235), (201, 260), (301, 200), (401, 245))})
steps("footsteps", {"foot_walk": 0.5, "foot_run": 0.8, "foot_battle_walk": 0.6},
      {"Stone": step(320, 0.14, 0.3, 0.5), "Wood": step(150, 0.18, 0.7, 0.7), "Grass": step(90, 0.2, 0.5, 0.08)})



def blow(seconds, pitch, weight, crack, fall=8):
    """Something that strikes: a thump whose pitch drops, with a crack on top."""
    chance, phase, samples = random.Random(seconds * pitch), 0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE
        phase += 2 * math.pi * pitch * (0.4 + math.exp(-t * 30)) / RATE
        samples.append(envelope(t, seconds, 0.001, seconds * 0.5) * (
            weight * math.sin(phase) * math.exp(-t * fall) + crack * chance.uniform(-1, 1) * math.exp(-t * 45)))
    return samples


def sweep(seconds, low, high, loudness, rough=0.6):
    """Air that is cut: noise whose pitch rises and falls again, or stays up."""
    chance, smooth, phase, samples = random.Random(seconds * high), 0, 0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE / seconds
        pitch = low + (high - low) * math.sin(math.pi * min(t * 1.2, 1)) ** 2
        phase += 2 * math.pi * pitch / RATE
        smooth += (chance.uniform(-1, 1) - smooth) * min(pitch / 6000, 1)
        samples.append(loudness * math.sin(math.pi * t) ** 1.5 * (rough * 2.5 * smooth + (1 - rough) * math.sin(phase)))
    return samples


def cries(name, pitch, mouth):
    """What fighters call out, all in one voice."""
    calls = {"start": "aou", "change": "ai", "buff": "oa", "pinch": "ueo", "goad": "eoie", "run_away": "iau", "dead": "aouu",
             "attack_1": "a", "attack_2": "e", "attack_3": "ia", "skill": "oaa", "special": "uoaaa", "guard": "u",
             "damage_1": "u", "damage_2": "e", "damage_3": "o", "damage_heavy": "uoa"}
    sheet(name, "Volume_Voice", {f"vo_btl_{call}": voice(vowels.translate(mouth), pitch * (1 + 0.06 * (n % 4)), 0.13)
                                 for n, (call, vowels) in enumerate(calls.items())}, volume=0.5)


sheet("battle", "Volume_SE", {
    "se_btl_hit_light": blow(0.18, 150, 0.5, 0.35), "se_btl_hit_kick": blow(0.22, 120, 0.6, 0.25),
    "se_btl_hit_heavy": blow(0.4, 80, 0.9, 0.5, 6), "se_btl_hit_critical": both(blow(0.5, 90, 0.8, 0.6, 5), click(91, 96, gap=0.03)),
    "se_btl_guard_hit": both(blow(0.2, 260, 0.3, 0.25), click(86, seconds=0.12)),
    "se_btl_co_guard_system_break_hit": both(blow(0.6, 70, 0.8, 0.7, 5), click(93, 88, 81, 74, gap=0.05, seconds=0.2)),
    "se_btl_swing_light": sweep(0.16, 300, 1600, 0.4), "se_btl_swing_heavy": sweep(0.3, 150, 1000, 0.6),
    "se_btl_dodge": sweep(0.25, 500, 2600, 0.35), "se_btl_grab": blow(0.14, 200, 0.3, 0.5, 20), "se_btl_throw": sweep(0.45, 120, 700, 0.6),
    "se_btl_down": blow(0.35, 60, 0.8, 0.2, 9), "se_btl_stomp": blow(0.5, 50, 1, 0.4, 6),
    # The decoder drops the last 128 samples of files that are shorter than a second, and such a loop would tick.
    "se_btl_charge": tone([(at / 4, 0.5, *((note(52), 0.1) if at % 2 else (note(45), 0.12))) for at in range(8)], 2, (1, 0.7, 0.5)),
    "se_btl_charge_complete": click(76, 83, 88, gap=0.04, seconds=0.25),
    "se_btl_co_piyori": click(98, 101, 98, 103, gap=0.12, seconds=0.1, loudness=0.1),
    "se_btl_start": both(blow(0.6, 65, 0.6, 0.2, 4), click(57, 64, 69, gap=0.06, seconds=0.4)),
    "se_btl_end": click(64, 69, 76, gap=0.09, seconds=0.5), "se_btl_last_hit": both(blow(1.2, 45, 1, 0.8, 2.5), sweep(1.2, 80, 500, 0.4)),
    "se_btl_buff": click(72, 76, 79, 84, gap=0.05, seconds=0.2), "se_btl_debuff": click(72, 68, 65, 60, gap=0.06, seconds=0.2),
    "se_btl_heal": click(79, 83, 86, 91, gap=0.08, seconds=0.4, loudness=0.15), "se_btl_revival": click(60, 67, 72, 79, 84, gap=0.1, seconds=0.6),
    "se_btl_roar": both(sweep(1, 60, 260, 0.8), voice("ooa", 70, 0.33)), "se_btl_special": both(sweep(0.8, 200, 3000, 0.4), click(81, 88, gap=0.3, seconds=0.5)),
    "se_btl_change": sweep(0.35, 700, 3200, 0.35, 0.3), "se_btl_sign": click(93, 93, gap=0.07, seconds=0.08),
    "se_btl_cooldown_alert": click(57, 52, gap=0.08, seconds=0.1), "se_btl_sign_end": click(93, 86, gap=0.07, seconds=0.08),
    "se_btl_chain": click(76, 83, gap=0.05, seconds=0.15, loudness=0.14),
    "se_btl_chain_boost": both(sweep(0.5, 300, 2400, 0.3), click(72, 79, 84, 91, gap=0.06, seconds=0.4, loudness=0.14))},
      loops=("se_btl_charge", "se_btl_co_piyori"), volume=0.4)
# Around a battle: its banners, and what the player gets for it.
sheet("result", "Volume_SE", {
    "se_btl_banner_start": both(sweep(0.5, 200, 1800, 0.35), click(57, 64, 69, 76, gap=0.07, seconds=0.45)),
    "se_btl_banner_lose": click(60, 56, 53, 48, gap=0.22, seconds=0.9, loudness=0.18),
    "se_btl_banner_time_up": click(81, 81, 81, 69, gap=0.16, seconds=0.3),
    "se_btl_banner_clear": click(67, 72, 76, 79, 84, 88, gap=0.1, seconds=0.7, loudness=0.16),
    "se_btl_result": click(72, 76, 79, gap=0.08, seconds=0.4), "se_btl_result_item": click(84, 88, gap=0.04, seconds=0.15),
    "se_btl_result_challenge": click(79, 84, 91, gap=0.05, seconds=0.3)})
sheet("status", "Volume_SystemSE", {
    "se_sys_stt_chala_runk_up": click(60, 64, 67, 72, 76, 79, 84, gap=0.09, seconds=0.8, loudness=0.15),
    "se_sys_stt_kyouka_resault": click(67, 72, 79, 84, gap=0.07, seconds=0.5, loudness=0.18),
    "se_sys_stt_chala_level_up": click(67, 71, 74, 79, gap=0.06, seconds=0.5, loudness=0.16),
    "se_sys_stt_chala_potential": both(sweep(0.7, 160, 1400, 0.3), click(60, 67, 74, 79, 86, gap=0.08, seconds=0.7, loudness=0.14)),
    "se_sys_stt_style_level_up": click(69, 73, 76, 81, gap=0.06, seconds=0.5, loudness=0.16),
    "se_sys_stt_style_kakusei": both(sweep(0.8, 220, 2200, 0.3), click(64, 71, 76, 83, 88, gap=0.08, seconds=0.7, loudness=0.14)),
    "se_sys_stt_skill_get": click(72, 79, 84, gap=0.07, seconds=0.4, loudness=0.16),
    "se_sys_stt_skill_level_up": click(72, 76, 81, 84, gap=0.05, seconds=0.4, loudness=0.16)})


def engine(seconds, low, high):
    """A bike that comes nearer: beats that follow each other faster and faster."""
    phase, samples = 0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE / seconds
        phase += (low + (high - low) * t ** 1.5) / RATE
        beat = (1 - phase % 1) ** 2
        samples.append((0.1 + 0.5 * t) * envelope(i / RATE, seconds, 0.1, 0.15) * beat * math.sin(2 * math.pi * 2.5 * phase))
    return samples


# A draw, from the first light on the road to whoever gets off the bike; the higher the rarity, the more there is to hear.
chimes = {1: (72, 79), 2: (72, 76, 79, 84, 88), 3: (72, 76, 79, 84, 88, 91, 96, 100)}
sheet("gacha", "Volume_SE", {
    "se_gacha_come": engine(3, 26, 90), "se_gacha_pass": both(engine(1.6, 110, 60), sweep(1.6, 120, 1500, 0.5)),
    "se_gacha_halt": both(sweep(0.8, 300, 2600, 0.3, 0.4), blow(0.8, 70, 0.5, 0.2, 6)), "se_gacha_switch": click(96, 103, gap=0.03, seconds=0.12),
    "se_gacha_sign": both(sweep(2.2, 80, 2400, 0.45), click(*chimes[3], gap=0.14, seconds=0.9, loudness=0.1)),
    **{f"se_gacha_hint_{rarity}": click(*notes, gap=0.09, seconds=0.6, loudness=0.12) for rarity, notes in chimes.items()},
    **{f"se_gacha_light_{rarity}": both(sweep(0.7, 200, 1200 * rarity, 0.4), click(*notes, gap=0.05, seconds=0.5, loudness=0.12))
       for rarity, notes in chimes.items()},
    **{f"se_gacha_appear_{rarity}": both(blow(0.5 + 0.3 * rarity, 75, 0.3 * rarity, 0.1 * rarity, 4),
                                         click(*(n - 12 for n in notes), gap=0.06, seconds=0.8, loudness=0.12)) for rarity, notes in chimes.items()}})
sheet("bgm_gacha", "Volume_BGM", {"sv_bgm_gacha": music([(57, 60, 64, 69), (53, 57, 60, 65), (55, 59, 62, 67), (56, 59, 64, 68)], 0.24, 3)}, True)
# Haru's, and those of the others.
cries("voice_battle", 230, {})
cries("voice_battle_ren", 150, str.maketrans("iu", "eo"))
cries("voice_battle_sora", 300, str.maketrans("ou", "ai"))
cries("voice_battle_mio", 255, str.maketrans("ao", "eu"))
cries("voice_battle_enemy", 115, str.maketrans("ie", "uo"))



def around(length, loudness):
    """Noise that goes on without a seam: its end runs into its beginning."""
    chance, smooth, samples, over = random.Random(length), 0, [], int(0.5 * RATE)
    for i in range(int(length * RATE) + over):
        smooth += (chance.uniform(-1, 1) - smooth) * 0.08
        samples.append(smooth * loudness(i / RATE / length))
    for i in range(over):
        samples[i] = samples[i] * i / over + samples[-over + i] * (1 - i / over)
    return samples[:-over]


def birds(length):
    """Here and there one calls, and another one answers."""
    chance, samples = random.Random(3), [0.0] * int(length * RATE)
    for start in (0.3, 0.75, 2.1, 3.9, 4.2, 4.5, 6.6):
        pitch, loudness, calls = chance.uniform(2400, 3600), chance.uniform(0.03, 0.09), chance.randint(2, 4)
        for call in range(calls):
            phase, first = 0, int((start + call * 0.13) * RATE)
            for i in range(int(0.09 * RATE)):
                t = i / RATE
                phase += 2 * math.pi * pitch * (1 + 0.25 * math.sin(t * 70)) / RATE
                samples[first + i] += loudness * envelope(t, 0.09, 0.02, 0.05) * math.sin(phase)
    return samples


def gulls(length):
    """They cry over the water, each a little lower at its end."""
    chance, samples = random.Random(11), [0.0] * int(length * RATE)
    for start in (1.2, 1.65, 2.1, 6.4, 9.3, 9.8):
        pitch, loudness, phase = chance.uniform(1100, 1500), chance.uniform(0.02, 0.05), 0
        for i in range(int(0.36 * RATE)):
            t = i / RATE
            phase += 2 * math.pi * pitch * (1 + 0.3 * math.sin(math.pi * min(t / 0.2, 1)) - 0.5 * t) / RATE
            samples[int(start * RATE) + i] += loudness * envelope(t, 0.36, 0.04, 0.18) * (math.sin(phase) + 0.5 * math.sin(2 * phase))
    return samples


def crowd(length):
    """People far away, of whom one understands no word."""
    chance, samples = random.Random(7), around(length, lambda part: 0.16)
    for _ in range(int(3 * length)):
        vowels = "".join(chance.choice("aiueo") for _ in range(chance.randint(2, 7)))
        first, loudness, far = chance.randrange(len(samples)), chance.uniform(0.04, 0.16), 0
        for i, value in enumerate(voice(vowels, chance.uniform(110, 260), chance.uniform(0.09, 0.15))):
            far += (value - far) * 0.12
            samples[(first + i) % len(samples)] += loudness * far
    return samples


# What is heard in the field all the time.
sheet("field", "Volume_SE", {
    "se_field_sea": both(around(12, lambda part: 0.4 + 0.3 * math.sin(2 * math.pi * 3 * part)), gulls(12)),
    "se_field_town": both(crowd(16), birds(8))}, loop=True)
# What is heard in stories, besides their voices and music.
sheet("story", "Volume_SE", {
    "se_story_birds": birds(8), "se_story_waves": around(9, lambda part: 0.5 + 0.4 * math.sin(2 * math.pi * 2 * part)),
    "se_story_dash": sweep(0.7, 200, 1800, 0.45), "se_story_surprise": click(79, 86, gap=0.05, seconds=0.25),
    "se_story_chime": tone([(0.7 * i, 1.8, note(n), 0.16) for i, n in enumerate((76, 72, 74, 67))], 4.2, (1, 0.3, 0.4, 0.1))},
      loops=("se_story_birds", "se_story_waves"))
sheet("bgm_story", "Volume_BGM", {
    "sv_bgm_story_evening": music([(53, 57, 60, 64), (52, 55, 59, 64), (50, 53, 57, 60), (55, 57, 60, 64)], 1, 1),
    "sv_bgm_story_comic": music([(60, 64, 67, 69), (62, 65, 69, 72), (60, 64, 67, 69), (55, 59, 62, 65)], 0.26, 5),
    "sv_bgm_story": music([(60, 64, 67, 71), (62, 65, 69, 72), (57, 60, 64, 67), (55, 59, 62, 67)], 0.7, 3)}, True)

sheet("bgm_quest", "Volume_BGM", {"sv_bgm_quest": music([(57, 60, 64, 67), (55, 59, 62, 66), (53, 57, 60, 64), (52, 56, 59, 64)], 0.55, 3)}, True)
sheet("bgm_style", "Volume_BGM", {"sv_bgm_style": music([(62, 66, 69, 73), (59, 62, 66, 69), (64, 67, 71, 74), (57, 61, 64, 67)], 0.46, 3)}, True)
sheet("bgm_hensei", "Volume_BGM", {"sv_bgm_hensei": music([(60, 64, 67, 74), (64, 67, 71, 74), (57, 60, 64, 69), (65, 69, 72, 76)], 0.42, 3)}, True)
sheet("bgm_gacha_top", "Volume_BGM", {"sv_bgm_gacha_top": music([(62, 66, 69, 74), (67, 71, 74, 78), (64, 67, 71, 76), (69, 73, 76, 81)], 0.34, 3)}, True)
sheet("bgm_gacha_result", "Volume_BGM", {"sv_bgm_gacha_result": music([(67, 71, 74, 79), (64, 67, 71, 76), (60, 64, 67, 72), (62, 66, 69, 74)], 0.44, 2)}, True)
sheet("bgm_kousou", "Volume_BGM", {"sv_bgm_kousou": music([(57, 60, 64, 69), (58, 62, 65, 70), (55, 59, 62, 67), (56, 59, 64, 68)], 0.32, 5)}, True)
sheet("jingle_kousou", "Volume_SE", {"jingle_kousou": tone([(at, length, note(n + up), loud) for at, length, notes, loud in (
    (0, 0.16, (60, 64, 67), 0.045), (0.18, 0.16, (60, 64, 67), 0.045), (0.36, 0.16, (60, 64, 67), 0.045), (0.54, 0.5, (65, 69, 72), 0.05),
    (1.08, 0.24, (62, 67, 71), 0.05), (1.35, 2.2, (60, 64, 67, 72), 0.055)) for n in notes for up in (0, 12)], 3.6)})
sheet("bgm_mission", "Volume_BGM", {"sv_bgm_mission": music([(60, 64, 67, 72), (57, 60, 64, 69), (62, 65, 69, 74), (55, 59, 62, 67)], 0.36, 3)}, True)

WIDTH, HEIGHT, FRAMES, FPS = 640, 360, 144, 24


def title_film():
    """Petals that fall through an evening sky; the last frame leads back to the first."""
    top, bottom = (22, 28, 54), (214, 112, 138)
    sky = b"".join(bytes(round(a + (b - a) * (y / HEIGHT) ** 1.4) for a, b in zip(top, bottom)) * WIDTH
                   for y in range(HEIGHT))
    petals = [(random.random() * WIDTH, random.random() * HEIGHT, random.choice((1, 1, 2)), random.randint(2, 5),
               random.random() * 6.28) for _ in range(70)]
    for frame in range(FRAMES):
        picture = bytearray(sky)
        part = frame / FRAMES
        for x, y, rounds, size, phase in petals:
            angle = phase + 2 * math.pi * part * rounds
            left = x + 24 * math.sin(angle) - part * WIDTH
            down = y + part * HEIGHT * rounds
            width = max(1, round(size * (0.55 + 0.45 * abs(math.cos(angle)))))
            for row in range(size):
                at_y = round(down + row) % HEIGHT
                for column in range(width):
                    at = 3 * (at_y * WIDTH + round(left + column + row * 0.5) % WIDTH)
                    picture[at:at + 3] = bytes((255, 214, 224)) if size > 2 else bytes((244, 178, 196))
        yield bytes(picture)


encoder = subprocess.Popen(
    ["ffmpeg", "-y", "-loglevel", "error", "-f", "rawvideo", "-pixel_format", "rgb24", "-video_size",
     f"{WIDTH}x{HEIGHT}", "-framerate", str(FPS), "-i", "-", "-bitexact", "-c:v", "mpeg4", "-q:v", "3",
     "../Movie/Title_Movie01.mp4"], stdin=subprocess.PIPE)
for picture in title_film():
    encoder.stdin.write(picture)
encoder.stdin.close()
encoder.wait()

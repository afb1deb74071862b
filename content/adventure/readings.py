"""How a text is read aloud."""
import functools, subprocess


class AdventureNcab:
    """Asks a dictionary."""

    # Surface, class of its characters, and features with the reading as the eighth.
    NODE = "%m\t%t\t%H\n"

    @staticmethod
    def IsHiragana(letter):
        """Whether it is katakana, and so its own reading."""
        return "゠" <= letter <= "ヿ" or "ㇰ" <= letter <= "ㇿ" or "\u3099" <= letter <= "゜"

    @classmethod
    @functools.cache
    def ConverterStart(cls, text):
        """The reading of a line in katakana. Words that the dictionary lacks are left out."""
        asked = subprocess.run(["mecab", "--node-format=" + cls.NODE, "--unk-format=" + cls.NODE, "--eos-format="],
                               input=text + "\n", capture_output=True, text=True, check=True)
        reading = ""
        for node in asked.stdout.splitlines():
            surface, kind, features = node.split("\t")
            features = features.split(",")
            if kind == "0":
                continue
            if len(features) > 8:
                reading += features[7]
            elif "数" in features[1] or cls.IsHiragana(surface[0]):
                reading += surface
        return reading

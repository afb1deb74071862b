"""Finds the reading of a Japanese text."""
import functools, subprocess


class AdventureNcab:
    """Asks the dictionary mecab for readings."""

    # The output for each word: the word, the class of its characters, and its features, of which the eighth is the reading.
    NODE = "%m\t%t\t%H\n"

    @staticmethod
    def IsHiragana(letter):
        """Whether a letter is katakana (despite the name), which is its own reading."""
        return "゠" <= letter <= "ヿ" or "ㇰ" <= letter <= "ㇿ" or "\u3099" <= letter <= "゜"

    @classmethod
    @functools.cache
    def ConverterStart(cls, text):
        """Returns the reading of a line in katakana. Leaves out words that aren't in the dictionary."""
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

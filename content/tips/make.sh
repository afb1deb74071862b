#!/bin/sh
# Cuts the tips' pictures out of pictures of the game; needs ffmpeg. They lie in the folder $1, are 1280x720, show no
# gamepad's signs and are called as below. `make run ARGS="--size 1280x720 --picture FILE"` takes one when the game ends.
set -e
# $1: picture, $2: width of the part, $3 and $4: its left upper corner
cut() {
    ffmpeg -y -loglevel error -i "$from/$1.png" -vf "crop=$2:$2*336/944:$3:$4,scale=944:336:flags=lanczos" \
        -pix_fmt rgb24 -pred mixed "content/tips/$1.png"
}
from=$1
# The quests of every day are the first and the third; the one between changes with the date.
ffmpeg -y -loglevel error -i "$from/DailyQuests.png" -vf "split[a][b];[a]crop=397:285:44:84[first];
    [b]crop=403:285:838:84[third];[first][third]hstack,scale=944:336:flags=lanczos" \
    -pix_fmt rgb24 -pred mixed content/tips/DailyQuests.png
cut MainStory 1240 40 86
cut QuestList 1104 24 0
cut Talk 704 240 115
cut Treasure 790 150 228
cut Shop 704 240 130
cut TeamConflict 1236 22 80
cut TeamConflictVersus 1146 26 71
cut MarathonBattle 1090 20 8
cut Marathon 800 448 219
cut MarathonShop 400 850 529

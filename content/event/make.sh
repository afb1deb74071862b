#!/bin/sh
# Makes the pictures of battle events and seasons from pictures of the game itself; needs ffmpeg. Run it in the checkout
# after
#     GALLERY=marathon-pictures ctest --test-dir build/test -R gallery
#     GALLERY=season-pictures ctest --test-dir build/test -R gallery
set -e
# $1: picture, $2: what becomes of it, $3: its new name.
make() {
    ffmpeg -y -loglevel error -i build/gallery/marathon-pictures-$1.png -vf "$2" -pix_fmt rgb24 -pred mixed \
        content/event/MarathonEvent_$3.png
}
for boss in 501 502 503; do
    make Chara_$boss "crop=ih*0.66:ih,scale=560:-1" Chara_$boss
    make Chara_$boss "crop=ih*0.36:ih*0.36:(iw-ow)/2:ih*0.12,scale=192:192" Icon_$boss
done
# Everything else stands before these.
for place in 1 2; do
    make Bg_$place "gblur=sigma=5" Bg_$place
done
# Behind the season's menu, and behind the two teams.
for place in Bg:3 Versus:5; do
    ffmpeg -y -loglevel error -i build/gallery/season-pictures-${place%:*}.png -vf "gblur=sigma=${place#*:}" \
        -pix_fmt rgb24 -pred mixed content/event/TeamConflict_${place%:*}.png
done

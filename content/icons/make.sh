#!/bin/sh
# Makes the icons of characters, styles and costumes from pictures of the game itself; needs ffmpeg. Run it in
# the checkout after
#     GALLERY=icon-pictures ctest --test-dir build/test -R gallery
set -e
for icon in build/gallery/icons/*.png; do
    ffmpeg -y -loglevel error -i "$icon" -vf "scale=192:192:flags=area" -pred mixed content/icons/"$(basename "$icon")"
done
# The faces of special moves, after
#     GALLERY=cut-in-pictures ctest --test-dir build/test -R gallery
# rush through their colour. $1: style, $2: colour.
cut_in() {
    light="(0.3+0.4*X/W+0.3*pow(max(0,(sin(0.55*(Y+X/9))+sin(0.21*(Y+X/9)))/2),3))"
    ffmpeg -y -loglevel error -f lavfi -i "color=$2:s=1152x288:d=1" -i build/gallery/icons/cut-in/CutIn_$1.png \
        -filter_complex "[0]format=gbrp,geq=r='r(X,Y)*$light':g='g(X,Y)*$light':b='b(X,Y)*$light'[ground];
            [1]scale=1152:288:flags=area[face];[ground][face]overlay=format=gbrp" \
        -frames:v 1 -pix_fmt rgb24 -pred mixed content/icons/CutIn_$1.png
}
cut_in 1001 0xE58A56
cut_in 1002 0x5FA8D3
cut_in 2001 0xD9475A
cut_in 2002 0xE8842C
cut_in 3001 0x3FB59A
cut_in 4001 0x8C5BD9
